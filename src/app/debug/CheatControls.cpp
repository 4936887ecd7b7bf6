#include "app/debug/CheatControls.h"

#include "engine/ui/DropDown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "ui/behaviours/SliderValueGetter.h"

namespace {

void Write(Ref<SceneObject> control, std::string_view path, const std::string& text) {
  control->Child(path)->Get<TextGraphic>()->SetText(text);
}

/// Makes `listener` the only listener. A control can be initialised several times, and must not add a listener each
/// time.
template <class List, class Listener>
void ReplaceListeners(List& changes, Listener listener) {
  changes.RemoveAddedListeners();
  changes.Add(std::move(listener));
}

}  // namespace

void CheatLabel::InitControl(Ref<SceneObject> control) { Write(control, "_title", _onInit()); }

void CheatButton::InitControl(Ref<SceneObject> control) {
  Write(control, "_title", _title);
  ReplaceListeners(control->Get<Button>()->Clicked, Callback<void()>{this, &CheatButton::Press});
}

void CheatInput::InitControl(Ref<SceneObject> control) {
  InputControl = control->FindInTree<TextInput>(In::WholeTree);
  InputControl->SetText(_onInit());
}

std::string CheatInput::Typed() const { return InputControl ? InputControl->Text() : std::string(); }

void CheatDropDown::InitControl(Ref<SceneObject> control) {
  const std::vector<std::string> options = _onListInit();
  const auto chosen = std::find(options.rbegin(), options.rend(), _onCurrentSelection());
  _currentSelection = std::max(0, static_cast<int>(options.rend() - chosen) - 1);
  Ref<DropDown> list = control->FindInTree<DropDown>(In::WholeTree);
  list->Changed.RemoveAddedListeners();
  list->Clear();
  list->Add(options);
  list->SetValue(_currentSelection);
  ReplaceListeners(list->Changed, Callback<void(int)>{this, &CheatDropDown::OnValueChange});
}

void CheatDropDown::OnValueChange(int selection) {
  if (std::exchange(_currentSelection, selection) != selection) _onValueChange(selection);
}

void CheatToggle::InitControl(Ref<SceneObject> control) {
  Write(control, "_bg/_title", _title);
  Ref<Toggle> toggle = control->FindInTree<Toggle>(In::WholeTree);
  toggle->SetOn(_onInit());
  ReplaceListeners(toggle->Changed, Callback<void(bool)>{this, &CheatToggle::OnValueChange});
}

void CheatSlider::InitControl(Ref<SceneObject> control) {
  Ref<Slider> slider = control->Child("Slider")->Get<Slider>();
  if (Ref<SliderValueGetter> display = control->FindInTree<SliderValueGetter>(In::WholeTree)) {
    display->IsFloor = _isFloor;
    display->Refresh();
  }
  slider->SetRange(_min, _max, false);
  Value = _onInit();
  slider->SetValue(Value);
  const Callback<void(float)> follow{this, &CheatSlider::OnValueChanged};
  slider->Changed.Remove(follow);
  slider->Changed.Add(follow);
}
