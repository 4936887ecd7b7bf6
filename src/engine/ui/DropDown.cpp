#include "engine/ui/DropDown.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"

namespace engine {

void DropDown::OnWake() {
  _entry->SetActive(false);
  _list->SetActive(false);
  UpdateLabel();
}

void DropDown::Clear() {
  Close();
  _entries.clear();
  _value = 0;
  UpdateLabel();
}

void DropDown::Add(const std::vector<std::string>& entries) {
  Close();
  _entries.insert(_entries.end(), entries.begin(), entries.end());
  UpdateLabel();
}

void DropDown::SetValue(int value) {
  value = std::clamp(value, 0, std::max(0, static_cast<int>(_entries.size()) - 1));
  if (std::exchange(_value, value) == value) return;
  UpdateLabel();
  Changed.Raise(value);
}

void DropDown::UpdateLabel() {
  if (_label) _label->SetText(_entries.empty() ? "" : _entries[_value]);
}

void DropDown::OnClick() {
  if (_open) return Close();
  if (_entries.empty()) return;
  _open = true;
  FillList();
  ChooseListSide();
  _list->SetActive(true);
  Pointers::RawEvents().Add({this, &DropDown::CloseOnOutsidePress});
}

void DropDown::Close() {
  if (!std::exchange(_open, false)) return;
  Pointers::RawEvents().Remove({this, &DropDown::CloseOnOutsidePress});
  if (_list) _list->SetActive(false);  // null if the list is being destroyed together with this object
}

void DropDown::FillList() {
  for (Ref<SceneObject> old : _entryObjects) old->Destroy();
  _entryObjects.clear();
  for (int at = 0; at < static_cast<int>(_entries.size()); ++at) {
    Ref<SceneObject> entry = _entryObjects.emplace_back(_entry->Copy(_entry->Parent()));
    entry->FindInTree<TextGraphic>(In::WholeTree)->SetText(_entries[at]);
    entry->Get<Button>()->Clicked.Add([self = Ref<DropDown>(this), at] {
      self->Close();
      self->SetValue(at);
    });
    entry->SetActive(true);
  }
}

void DropDown::ChooseListSide() {
  Ref<Camera> viewer = Object()->FindUpwards<Canvas>()->OutermostCamera();
  const bool up = viewer && viewer->WorldToScreen(GetTransform()->Position()).y < Display::Height() / 2.0f;
  if (std::exchange(_opensUpwards, up) == up) return;
  Ref<Rectangle> list = _list->Get<Rectangle>();
  const Vector2 least = list->AnchorMin(), most = list->AnchorMax(), place = list->AnchoredPosition();
  list->SetAnchorMin({least.x, 1 - most.y});
  list->SetAnchorMax({most.x, 1 - least.y});
  list->SetPivot({list->Pivot().x, 1 - list->Pivot().y});
  list->SetAnchoredPosition({place.x, -place.y});
}

void DropDown::CloseOnOutsidePress(const RawPointer& raw, bool) {
  if (raw.kind != RawPointer::Kind::Press) return;
  const auto hits = Pointers::Hits(raw.position);
  if (hits.empty() || hits[0].graphic->Object()->FindUpwards<DropDown>() != this) Close();
}

}  // namespace engine
