#include "ui/panels/PanelPart.h"

#include "content/GameAssetManager.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "framework/timers/TimerUtility.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace {

template <class T>
Ref<T> Find(const PanelPart::ObjectOrComponent& on) {
  Ref<T> found = on.Object() ? on.Object()->FindInTree<T>(In::WholeTree) : nullptr;
  if (!found) Log::Error("{} has no {}", on.Object() ? on.Object()->Path() : "nothing", TypeOf<T>().name);
  return found;
}

template <class F>
void ListenToScripts(const std::string& event, const F& f, Ref<SceneObject> owner) {
  ScriptGlobal<ScriptFunction>("EventManager.AddListener").Call(event, f, owner);
}

}  // namespace

void PanelPart::Show(ObjectOrComponent on, std::string text) {
  Ref<RichText> label = Find<RichText>(on);
  if (!label) return;
  Ref<TranslateManager> translator = TranslateManager::Instance();
  if (label->Font() != translator->CurrentFontAsset()) translator->InitTextMeshProComponent(label);
  label->SetText(std::move(text));
}

void PanelPart::Paint(ObjectOrComponent on, std::string_view sprite) {
  const size_t colon = sprite.rfind(':');
  const bool isOwn = colon == std::string_view::npos;
  const std::string atlas(isOwn ? "Pictures/Panels" : sprite.substr(0, colon));
  if (Ref<Image> image = Find<Image>(on))
    image->SetSprite(GameAssetManager::LoadAltasSprite(atlas, std::string(sprite.substr(isOwn ? 0 : colon + 1))));
}

void PanelPart::Click(Ref<Button> button, Callback<void()> f) {
  if (!button) return;
  button->Clicked.Add([part = Ref(this), f] {
    if (!part || !Tessel::Lua::LuaManager::CanClick()) return;
    Ref<PopPanelPureCSBase> panel = part->Object()->FindUpwards<PopPanelPureCSBase>();
    if (!panel || !panel->IsClosing()) f();
  });
}

void PanelPart::Listen(const std::string& event, Callback<void()> f) { ListenToScripts(event, f, Object()); }

void PanelPart::Listen(const std::string& event, Callback<void(ScriptTable)> f) { ListenToScripts(event, f, Object()); }

void PanelPart::After(float seconds, Callback<void()> f) {
  static int timers = 0;
  TimerUtility::Instance()->AddDelay(Format("PanelPart{0}", ++timers), seconds, std::move(f), this);
}
