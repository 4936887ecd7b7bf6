#pragma once
#include "content/scripts/LuaManager.h"
#include "framework/clock/SecondHand.h"
#include "ui/panels/PanelPart.h"

namespace Tessel::Lua {
class LuaBehaviourPanelForCS;
}

enum class ERequireBarStatus { UnCare, In, Out };

/// Base of the panels that are written in C++; PPCAConstructDecDoneTip is a short one to copy. The scripts open, stack
/// and destroy them like their own; the wrapper beside this component passes the moments on. Data comes after UiInit
/// and before UiStart, and only when there is some; UiStart and UiOnEnterStart come in any order.
class PopPanelPureCSBase : public PanelPart {
 public:
  virtual void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour);
  virtual void UiInitWithData(const ScriptTable& luaData);
  virtual void UiStart();
  virtual void UiUpdate();
  /// In the first frame, then once a second.
  virtual void UiSlowUpdate();
  virtual void UiOnEnterStart();
  virtual void UiOnEnterComplete();
  virtual void UiOnExitStart();
  virtual void UiOnExitComplete();
  /// The only way for a panel to close itself. Without a state's name "PopOut" plays.
  virtual void DoUiExit(bool needSound, const std::string& outAnim);
  void DoUiExit();
  /// Without a sound.
  void OnQuitPanel();
  /// The phone's back key. A panel that only gives something gives it.
  virtual void UiOnBack();

  PROPERTY bool CanUiClick() const;
  /// From the moment it is taken off the stack.
  bool IsClosing() const;
  /// A lock that the panel still holds ends with it.
  void LockUi(bool isLock);
  void OpenSubPopPanel(const std::string& panelType, const ScriptTable& panelData, bool isHideSelf);
  void ProcessParentPopPanel(Tessel::Lua::LuaManager::EProcessParentPanelType type);

  /// Of the wrapper's named objects.
  Ref<SceneObject> GetInjectG(const std::string& gName) const;
  /// Of the wrapper's lists of components, by the name of its object.
  template <class T>
  Ref<T> GetInjectC(const std::string& cName) const {
    for (const Ref<Component>& component : _components)
      if (Ref<T> found = component.As<T>(); found && found->Object()->Name() == cName) return found;
    return nullptr;
  }
  Ref<Component> GetInjectC(const std::string& cName, const std::string& className) const;

  bool NeedShowNextPanel = false;  // its end hands over to the queue of pop-ups
  bool NoNeedMask = false;
  Ref<Button> CloseButton;
  Ref<Button> CloseMaskButton;
  ERequireBarStatus RStatusBarStatus = ERequireBarStatus::UnCare;
  ERequireBarStatus RLeftBarStatus = ERequireBarStatus::UnCare;
  ERequireBarStatus RRightBarStatus = ERequireBarStatus::UnCare;
  ERequireBarStatus RBottomBarStatus = ERequireBarStatus::UnCare;

 protected:
  void OnDestroyed() override;

  Ref<Tessel::Lua::LuaBehaviourPanelForCS> behaviour;
  ScriptTable _luaSelf;

 private:
  void PublishWishes();

  std::vector<Ref<Component>> _components;
  std::optional<std::string> _heldLock;
  SecondHand _secondHand;
};
