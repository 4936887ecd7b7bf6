/*
 * Fills the tip with the text and picture for the current clover level, and closes it by timer
 * after its entrance has ended.
 */
#include "events/tower/panels/PPCAPocketLevelStartTip.h"

#include "config/sheets/events/PocketKeyValueInfoSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "framework/timers/FrameTimer.h"

namespace PocketBuilding {

void PPCAPocketLevelStartTip::UiStart() {
  PanelLevelStartTipBase::UiStart();
  if (!TipData) return DoUiExit();
  const auto words =
      PocketBuildingActivity::GetKeyValueConf()->GetString("LevelTipMsg" + ToText(TipData->CurrentCloverLevel));
  TranslateManager::Instance()->InitTextMeshProComponent(TipMsgTmp, words.value_or(""));
  // Runs after the translation, because the placeholder is part of the translated text.
  TipMsgTmp->SetText(Replace(TipMsgTmp->Text(), "%d%", ToText(TipData->CanAddScore)));
  if (TipCloverSprites.empty()) return;
  const int last = static_cast<int>(TipCloverSprites.size()) - 1;
  // Levels beyond the last sprite reuse it: with 3 sprites, level 5 shows index 2.
  TipCloverImage->SetSprite(TipCloverSprites[std::min(static_cast<int>(TipData->CurrentCloverLevel), last)]);
}

void PPCAPocketLevelStartTip::UiOnEnterComplete() {
  PanelLevelStartTipBase::UiOnEnterComplete();
  MarlowFramework::FrameTimer::Start(ShowIdleTime, [panel = Ref(this)] {
    // The panel may be gone or already closing when the timer fires.
    if (panel && !panel->IsClosing()) panel->DoUiExit();
  });
}

}  // namespace PocketBuilding
