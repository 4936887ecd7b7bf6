#include "home/story/screenplays/UINewUIAnimationPanel.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Canvas.h"
#include "framework/timers/FrameTimer.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObject.h"

void UINewUIAnimationPanel::UiInitWithData(const ScriptTable& luaData) {
  PopPanelPureCSBase::UiInitWithData(luaData);
  _finishedAction = luaData.Get<Callback<void()>>("onFinish");
  const auto childName = luaData.Get<std::string>("AnimTransName");
  const Ref<SceneObject> child = childName.empty() ? nullptr : Object()->Child(childName);
  if (child) child->SetActive(true);
  const Ref<SkeletonImage> skeleton = child ? child->Get<SkeletonImage>() : nullptr;
  if (!skeleton) return Close();

  _isPlaying = true;
  skeleton->Initialise(false);
  if (auto skin = luaData.Get<std::string>("AnimSkinName"); skeleton->HasSkin(skin)) skeleton->SetSkin(skin);
  const auto animation = luaData.Get<std::string>("AnimPlayName");
  skeleton->SwitchAnimation(animation);
  if (auto effect = luaData.Get<std::string>("AnimEffectName"); !effect.empty()) {
    _fxObj = FxManager::Instance()->ShowUIFx(effect, {}, _canvas, 1);
    if (_fxObj) _fxSpawn = _fxObj->ReuseCount();
  }

  if (auto seconds = luaData.Get<float>("AnimDurationTime"); seconds > 0)
    MarlowFramework::FrameTimer::Start(seconds, {this, &UINewUIAnimationPanel::Close});
  else if (skeleton->HasAnimation(animation))
    skeleton->WhenAnyComplete({this, &UINewUIAnimationPanel::Close});
  else
    Close();  // the skeleton doesn't have this animation, so WhenAnyComplete() would never call Close()
}

/// Closes the panel if it was opened without data, because there is nothing to play then.
void UINewUIAnimationPanel::UiStart() {
  PopPanelPureCSBase::UiStart();
  if (!_isPlaying) Close();
}

void UINewUIAnimationPanel::Close() {
  if (!_isClosing) DoUiExit();
}

void UINewUIAnimationPanel::DoUiExit(bool needSound, const std::string& outAnim) {
  _isClosing = true;
  PopPanelPureCSBase::DoUiExit(needSound, outAnim);
  EndAnimation();
}

/// Ends the animation. DoUiExit() does this as well, but a script can close the panel without calling that function.
void UINewUIAnimationPanel::UiOnExitStart() {
  _isClosing = true;
  PopPanelPureCSBase::UiOnExitStart();
  EndAnimation();
}

void UINewUIAnimationPanel::EndAnimation() {
  if (Ref<FxObject> fx = std::exchange(_fxObj, nullptr); fx && fx->ReuseCount() == _fxSpawn) fx->DisposeImmediate();
  std::exchange(_finishedAction, {})();
}
