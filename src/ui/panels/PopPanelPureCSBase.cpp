#include "ui/panels/PopPanelPureCSBase.h"

#include "content/scripts/LuaBehaviourPanelForCS.h"
#include "engine/core/types/MakeByName.h"
#include "engine/files/text/Text.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "engine/ui/TextInput.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/ImageEx.h"
#include "ui/panels/MethodWrapper.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Lua::LuaManager;

namespace {

template <class... List>
std::vector<Ref<Component>> Joined(const List&... lists) {
  std::vector<Ref<Component>> all;
  (all.insert(all.end(), lists.begin(), lists.end()), ...);
  return all;
}

}  // namespace

void PopPanelPureCSBase::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  behaviour = luaBehaviour;
  _luaSelf = luaSelf;
  _components =
      Joined(behaviour->ButtonInjection, behaviour->ImageInjection, behaviour->TextInjection,
             behaviour->TransformInjection, behaviour->ImageExInjection, behaviour->RawImageInjection,
             behaviour->RectTransformInjection, behaviour->TextMeshInjection, behaviour->TextMeshInputInjection);
  if (CloseButton) CloseButton->Clicked.Add([panel = Ref(this)] { panel->DoUiExit(); });
  if (CloseMaskButton) CloseMaskButton->Clicked.Add({this, &PopPanelPureCSBase::OnQuitPanel});
  if (_luaSelf) CopySettingsToScript();
}

void PopPanelPureCSBase::CopySettingsToScript() {
  _luaSelf.Set("RStatusBarStatus", ToText(RStatusBarStatus));
  _luaSelf.Set("RLeftBarStatus", ToText(RLeftBarStatus));
  _luaSelf.Set("RRightBarStatus", ToText(RRightBarStatus));
  _luaSelf.Set("RBottomBarStatus", ToText(RBottomBarStatus));
  _luaSelf.Set("NoNeedMask", NoNeedMask);
}

void PopPanelPureCSBase::UiInitWithData(const ScriptTable&) {}
void PopPanelPureCSBase::UiStart() {}
void PopPanelPureCSBase::UiSlowUpdate() {}
void PopPanelPureCSBase::UiOnEnterStart() {}
void PopPanelPureCSBase::UiOnEnterComplete() {}
void PopPanelPureCSBase::UiOnExitStart() {}

void PopPanelPureCSBase::UiUpdate() {
  if (_secondTicker.TickedSinceLastCall()) UiSlowUpdate();
}

void PopPanelPureCSBase::UiOnExitComplete() {
  if (NeedShowNextPanel) PopPanelManager::Instance()->ShowNextPanel();
}

void PopPanelPureCSBase::DoUiExit(bool needSound, const std::string& outAnim) {
  if (needSound) WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::UIPanelOut);
  LuaManager::CallMethod(ScriptGlobal<ScriptTable>("UIManager.Instance"), "Pop", _luaSelf);
  MethodWrapper::AnimatorPlay(Object(), outAnim.empty() ? "PopOut" : outAnim);
}

void PopPanelPureCSBase::DoUiExit() { DoUiExit(true, ""); }

void PopPanelPureCSBase::OnQuitPanel() { DoUiExit(false, ""); }

void PopPanelPureCSBase::UiOnBack() { OnQuitPanel(); }

bool PopPanelPureCSBase::CanUiClick() const { return LuaManager::CanClick(); }

bool PopPanelPureCSBase::IsClosing() const { return _luaSelf && _luaSelf.Get<bool>("closing"); }

void PopPanelPureCSBase::LockUi(bool isLock) {
  if (isLock) {
    _heldLock = Object()->Name();
    LuaManager::LockUI(*_heldLock);
  } else {
    _heldLock.reset();
    LuaManager::UnLockUI(Object()->Name());
  }
}

void PopPanelPureCSBase::OnDestroyed() {
  if (_heldLock) LuaManager::UnLockUI(*_heldLock);
}

void PopPanelPureCSBase::OpenSubPopPanel(const std::string& panelType, const ScriptTable& panelData, bool isHideSelf) {
  LuaManager::OpenSubPopPanel(_luaSelf, panelType, panelData, isHideSelf);
}

void PopPanelPureCSBase::ProcessParentPopPanel(LuaManager::EProcessParentPanelType type) {
  LuaManager::ProcessParentPopPanel(_luaSelf, type);
}

Ref<SceneObject> PopPanelPureCSBase::GetInjectG(const std::string& gName) const {
  for (const Tessel::Lua::Injection& injection : behaviour->injections)
    if (injection.name == gName) return injection.value;
  return nullptr;
}

Ref<Component> PopPanelPureCSBase::GetInjectC(const std::string& cName, const std::string& className) const {
  for (const Ref<Component>& component : _components)
    if (CastToClass(component, className) && component->Object()->Name() == cName) return component;
  return nullptr;
}
