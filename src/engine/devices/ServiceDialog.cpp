#include "engine/devices/ServiceDialog.h"

#include "engine/devices/Sound.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/SeenFirst.h"
#include "engine/ui/TextGraphic.h"

namespace engine {
namespace {

constexpr int DialogLayer = 31;               // the game's cameras don't draw this layer
const Vector3 DialogPosition{0, 100'000, 0};  // far away, so that the dialog's camera doesn't see the game
constexpr int AboveAllCameras = 1000;
const Vector2 ButtonSize{420, 130};
constexpr float ButtonStep = 480;
const Colour Night{0.07f, 0.08f, 0.14f, 1}, Slate{0.28f, 0.33f, 0.48f, 1};

bool canOpen = false;

template <class T>
Ref<T> AddPart(const std::string& name, Ref<Rectangle> parent, Vector2 place, Vector2 size) {
  Ref<Rectangle> area = Rectangle::New(name, parent);
  area->SetSize(size);
  area->SetAnchoredPosition(place);
  return area->Object()->Add<T>();
}

}  // namespace

bool ServiceDialog::CanOpen() { return canOpen; }
void ServiceDialog::SetCanOpen(bool can) { canOpen = can; }

Ref<ServiceDialog> ServiceDialog::Open(const std::string& text, const std::vector<Choice>& choices) {
  Ref<Rectangle> area = Rectangle::New("ServiceDialog", {});
  Ref<SceneObject> object = area->Object();
  object->KeepAcrossScenes();
  area->GetTransform()->SetPosition(DialogPosition);
  object->Add<CanvasScaler>();
  object->Add<PointerCaster>();
  Ref<Camera> eye = SceneObject::Make("Eye", object)->Add<Camera>();
  eye->SetOrder(AboveAllCameras);
  eye->SetMask(1u << DialogLayer);
  eye->SetClearMode(Clearing::DepthOnly);
  object->Add<Canvas>()->SetCamera(eye);

  AddPart<Image>("Sheet", area, {}, area->Size())->SetTint(Night);
  Ref<ServiceDialog> dialog = object->Add<ServiceDialog>();
  dialog->_text = AddPart<RichText>("Text", area, {0, 120}, {1200, 500});
  dialog->_text->SetFontSize(64);
  dialog->SetText(text);
  const float first = -ButtonStep * static_cast<float>(choices.size() - 1) / 2;
  for (size_t at = 0; at < choices.size(); ++at)
    dialog->AddChoice(choices[at], first + ButtonStep * static_cast<float>(at));
  object->SetLayer(DialogLayer, true);
  return dialog;
}

void ServiceDialog::AddChoice(const Choice& choice, float x) {
  Ref<Image> plate = AddPart<Image>("Choice", Rectangle::GetOrAddOn(*this), {x, -260}, ButtonSize);
  plate->SetTint(Slate);
  Ref<RichText> label = AddPart<RichText>("Label", plate->Area(), {}, ButtonSize);
  label->SetFontSize(48);
  label->SetText(choice.text);
  plate->Object()->Add<SeenFirst>();
  plate->Object()->Add<Button>()->Clicked.Add([dialog = Ref(this), chosen = choice.chosen] {
    if (!dialog) return;
    dialog->Object()->Destroy();
    chosen();
  });
}

void ServiceDialog::SetText(const std::string& text) { _text->SetText(text); }

void ServiceDialog::OnEnabled() {
  sound::Suspend();
  Keys::SetIgnored(true);
}

void ServiceDialog::OnDisabled() {
  Keys::SetIgnored(false);
  sound::Wake();
}

/// When the app is resumed, the game turns its sound on before this function is called. The dialog is still open, so
/// turn the sound off again.
void ServiceDialog::OnPause(bool isPause) {
  if (!isPause) sound::Suspend();
}

}  // namespace engine
