#include "events/flowers/FlowerActivity.h"

#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/LevelStartBoostBuffManager.h"
#include "events/flowers/PCCAFlowerLevelStartComponent.h"

// ---- Saved data

bool FlowerActivity::ReadData() {
  _data = StoredMiscDataOr(std::make_shared<FlowerActData>());
  SaveData();
  return true;
}

void FlowerActivity::SaveData() { SaveMiscData(_data.get()); }

StreakActivity::Streak FlowerActivity::TheStreak() const {
  return {_data->CurrentFlowerLevel, _data->CurrentLevelProgress, _data->PreFlowerLevel, _data->IsStartCost};
}

int FlowerActivity::GetFlowerLevel() const { return CurrentStep(); }

int FlowerActivity::GetFlowerProgress() const { return _data->CurrentLevelProgress; }

void FlowerActivity::SetFlowerLevel(int level) {
  _data->CurrentFlowerLevel = _data->PreFlowerLevel = level;
  SaveData();
}

void FlowerActivity::SetFlowerProgress(int progress) {
  _data->CurrentLevelProgress = progress;
  SaveData();
}

// ---- For debug tools and reports

std::string FlowerActivity::GetCurLevelInfo() const {
  const auto row = RowOf(GetFlowerLevel());
  std::vector<std::string> boosts;
  for (const int count : row.BoostBuff.value_or(std::vector<int>())) boosts.push_back(ToText(count));
  return Format("BoostBuff:[{0}] LevelContiNum:{1}\nFailOption:{2} ImageType:{3}", Join(boosts, ","), row.LevelContiNum,
                row.FailOption, row.ShowBuffImageType);
}

std::string FlowerActivity::GetDataInfo() const { return ActivityUtil::ObjectToJsonBySpace(_data.get()); }

int FlowerActivity::GetFlowerStageForAnalysis() {
  const auto flowers = ActivityManager::Instance()->GetActivity<FlowerActivity>(ActivityManager::Flower);
  return flowers && flowers->IsOpened() ? flowers->GetFlowerLevel() : -1;
}

// ---- Reactions to levels

void FlowerActivity::OnLevelStart() {
  LevelStartBoostBuffManager::Instance()->RaiseBuff(RowOf(GetFlowerLevel()).BoostBuff.value_or(std::vector<int>()));
  for (const auto& row : {GetCurConfig(), PeekConfig(1)})  // preload the next picture, too: a win may need it
    if (row)
      GameAssetManager::LoadPrefab(PCCAFlowerLevelStartComponent::FlowerLevelPathPrefix + row->ShowBuffImageType);
}

void FlowerActivity::OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) {
  auto shown = std::make_shared<FlowerActLevelStartComponentData>();
  shown->SoringOrder = -SecondsToClose();
  auto row = RowOf(GetFlowerLevel());
  if (question.ComponentUsage == EStartLevelComponentUsage::LevelSucc) {
    shown->ToBuffBoostImageIndex = row.StageId;
    shown->ToImageType = row.ShowBuffImageType;
    row = RowOf(_data->PreFlowerLevel);
  }
  shown->BuffBoostImageIndex = row.StageId;
  shown->BuffImage = row.ShowBuffImageType;
  if (GetConfig(row.StageId + 1)) shown->WinsNeeded = row.LevelContiNum;
  shown->Wins = row.StageId == GetFlowerLevel() ? GetFlowerProgress() : shown->WinsNeeded;
  question.RaiseAction("Flower/CStartLevelFlower", shown);
}

void FlowerActivity::OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) {
  auto lost = std::make_shared<FlowerActLevelQuitData>();
  lost->CurrentStageId = GetFlowerLevel();
  question.RaiseAction("Flower/CLevelQuitTipFlower", lost);
}
