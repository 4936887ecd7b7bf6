#include "events/coffer/PPCAPreSuccessSafebox.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/widgets/ActAnimCallBackHelper.h"

void PPCAPreSuccessSafebox::UiStart() {
  if (!SuccData || !AnimCallBackHelper) return DoUiExit();
  Show(TotalNumText, SuccData->ToTokenValue);
  Show(CollectNumText, SuccData->GameCoinValue);
  AnimCallBackHelper->AddCallback({this, &PPCAPreSuccessSafebox::DoOnAnimFinish});
  AnimCallBackHelper->AddCallback({this, &PPCAPreSuccessSafebox::DoCoinAddAnim}, "CoinAdd");
  Click(ContinueClickMask, [panel = this] { panel->DoUiExit(); });
}

void PPCAPreSuccessSafebox::DoCoinAddAnim() {
  if (!SuccData) return;
  const auto shown = std::make_shared<float>(static_cast<float>(SuccData->GameCoinValue));
  tweens::Change(
      Object(), [shown] { return *shown; },
      [panel = this, shown](float coins) {
        *shown = coins;
        Show(panel->CollectNumText, static_cast<int>(coins));
      },
      static_cast<float>(SuccData->CollectTokenValue), CollectNumTime)
      .Eased(EaseKind::QuadOut);
}

void PPCAPreSuccessSafebox::DoOnAnimFinish() { DoUiExit(); }

void PPCAPreSuccessSafebox::DoUiExit(bool needSound, const std::string& outAnim) {
  if (!std::exchange(_isExited, true)) PopPanelPreSuccessBase::DoUiExit(needSound, outAnim);
}
