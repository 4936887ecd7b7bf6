#include "events/bird/PCCAShruikenEnergyConverter.h"

#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/bird/ShruikenCollectEvent.h"
#include "events/bird/ShruikenShootEvent.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/FrameTimer.h"
#include "framework/timers/TesselCoroutine.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/panels/LevelInspectorManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/effects/LightningBoltEx.h"

using MarlowFramework::MarlowEventManager;

namespace {

/// Default energy of each special piece. The column BoostBuff of the config sheet overrides these values by position,
/// so keep the order.
constexpr std::pair<NodeType, int> DefaultEnergy[] = {{NodeType::Cross, 1},
                                                      {NodeType::H1, 2},
                                                      {NodeType::V1, 2},
                                                      {NodeType::Area3, 3},
                                                      {NodeType::All, 4},
                                                      {NodeType::Merged_HV1, 4},
                                                      {NodeType::Merged_HV3, 5},
                                                      {NodeType::Merged_Area5, 6},
                                                      {NodeType::Merged_HV1_Cross, 1},
                                                      {NodeType::Merged_Area3_Cross, 1},
                                                      {NodeType::Merged_Cross_Cross, 2}};

}  // namespace

void PCCAShruikenEnergyConverter::Init(const ActivityLevelContinuePassingInfoData& row) {
  _config = std::make_shared<ActivityLevelContinuePassingInfoData>(row);
  FlyLevelText->SetText(ToText(row.EnergyReward));
  CurrentScore = row.EnergyInit;
  RenderValue = RenderValueTarget = static_cast<float>(row.EnergyInit);
  const std::vector<int> own = row.BoostBuff.value_or(std::vector<int>());
  for (size_t at = 0; at < std::size(DefaultEnergy); ++at)
    _scoreDic[DefaultEnergy[at].first] = at < own.size() ? own[at] : DefaultEnergy[at].second;
  MarlowEventManager::Listen(this, &PCCAShruikenEnergyConverter::OnCollect);
}

void PCCAShruikenEnergyConverter::OnCollect(const ShruikenCollectEvent& e) {
  const int* energy = _scoreDic.Find(e.Type);
  if (!energy) return;
  CurrentScore = std::min(CurrentScore + *energy, _config->EnergyTotal);
  ++ShootingEffectCount;
  const auto bolt = e.Src ? GamePuzzleEffect::PlayPlaneEventShootingEffect(e.Src, FlyTarget) : nullptr;
  MarlowFramework::FrameTimerExtensions::AttachTimer(this, CollectingTime, [bird = this, bolt, score = CurrentScore] {
    if (bolt) PuzzleViews::Despawn(bolt->Object());
    bird->RenderValueTarget = static_cast<float>(score);
    --bird->ShootingEffectCount;
  });
}

// Does nothing unless a level is running, because this object exists for some frames after its level has ended.
void PCCAShruikenEnergyConverter::OnFrame() {
  if (_config && PuzzleGameMain::IsGamePlaying()) UpdateRealScore();
}

void PCCAShruikenEnergyConverter::UpdateRealScore() {
  const float total = static_cast<float>(_config->EnergyTotal);
  if (RenderValue < RenderValueTarget) {
    RenderValue = std::min(RenderValue + Clock::Delta() * total / ConverterFullFillTime, RenderValueTarget);
    RoundSlider->SetFillAmount(RenderValue / total);
  }
  if (_isThrowing) LevelInspectorManager::MaskClicks(true);  // block again each frame: other code may unblock clicks
  const bool rests = PuzzleGameMain::CanPlayerClick() && PuzzleGameMain::GameStatistics()->AllBlocksIdle();
  if (ShootingEffectCount == 0 && !_isThrowing && RenderValue >= total && rests) ThrowPlanesOntoBoard();
}

void PCCAShruikenEnergyConverter::ThrowPlanesOntoBoard() {
  CurrentScore = 0;
  RenderValue = RenderValueTarget = 0;
  tweens::FillTo(RoundSlider, 0, ConverterRollbackTime);
  MarlowEventManager::instance()->Raise(ShruikenShootEvent());

  const NodeKey plane = PuzzleBoostManager::GetNodeKeyList({PuzzleBoostManager::BoostItemType::Cross}).front();
  std::vector<PuzzleBoostManager::ChangeNodeKey> planes(_config->EnergyReward, {plane});
  _isThrowing = true;
  LevelInspectorManager::MaskClicks(true);
  const auto end = [bird = Ref(this)] {
    if (bird) bird->_isThrowing = false;
    LevelInspectorManager::MaskClicks(false);
  };
  TesselCoroutine::Instance()->StartCoroutine(
      PuzzleGameMain::PuzzleScene()->PuzzleBoostMag()->ReplaceNormalNodeWithItem(std::move(planes), end));
}
