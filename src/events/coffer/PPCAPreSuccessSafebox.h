#pragma once
#include "events/coffer/SafeboxActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

class ActAnimCallBackHelper;
namespace engine {
class RichText;
}

/// After a won level its coins run into the coffer.
class PPCAPreSuccessSafebox : public PopPanelPreSuccessBase<SafeboxSuccData> {
 public:
  using PopPanelPreSuccessBase::DoUiExit;
  void UiStart() override;
  void DoCoinAddAnim();
  void DoOnAnimFinish();
  /// Once only: the tap and the animation's end may both come.
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  Ref<ActAnimCallBackHelper> AnimCallBackHelper;
  Ref<RichText> TotalNumText;
  Ref<RichText> CollectNumText;
  float CollectNumTime = 0;
  Ref<Button> ContinueClickMask;

 private:
  bool _isExited = false;
};
