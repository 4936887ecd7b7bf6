#pragma once
#include "events/coffer/SafeboxActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

class ActAnimCallBackHelper;
namespace engine {
class RichText;
}

/// Shown after a won level: the level's coins run into the safebox.
class PPCAPreSuccessSafebox : public PopPanelPreSuccessBase<SafeboxSuccData> {
 public:
  using PopPanelPreSuccessBase::DoUiExit;
  void UiStart() override;
  /// Counts the shown number from the level's coins to the gold that the safebox gets for them.
  void DoCoinAddAnim();
  void DoOnAnimFinish();
  /// Ignores a second call, because both the player's tap and the end of the animation close the panel.
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  Ref<ActAnimCallBackHelper> AnimCallBackHelper;
  Ref<RichText> TotalNumText;
  Ref<RichText> CollectNumText;
  float CollectNumTime = 0;
  Ref<Button> ContinueClickMask;

 private:
  bool _isExited = false;
};
