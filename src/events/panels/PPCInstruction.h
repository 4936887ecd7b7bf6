#pragma once
#include "events/widgets/ScopedSound.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
class SkeletonImage;
}  // namespace engine

/// A character explains in three lines how an event is played. The home scene is paused during this time.
class PPCInstruction : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  /// Plays the character's exit animation, and then closes the panel.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void UiOnExitComplete() override;

  Ref<RichText> TextInsTip1;
  Ref<RichText> TextInsTip2;
  Ref<RichText> TextInsTip3;
  Ref<SceneObject> TapBar;
  Ref<SkeletonImage> InsSpine;

 private:
  void Leave(bool needSound, const std::string& outAnim);

  ScopedSound _sound;
  Callback<void()> _onFinishAction;
  bool _isInExit = false;
};
