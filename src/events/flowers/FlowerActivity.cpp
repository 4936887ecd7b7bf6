#include "events/flowers/FlowerActivity.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"
#include "engine/files/text/Text.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/LevelStartBoostBuffManager.h"
#include "framework/TypeUtility.h"
#include "puzzle/play/run/LevelResult.h"
#include "puzzle/play/run/PuzzleGameMain.h"

// ---- Its record

void FlowerActivity::Init(Shared<const Protocol::ActivityData> data) {
  ActivityEntityBase::Init(std::move(data));
  ReadData();
  SettleBrokenLevel();
}

void FlowerActivity::Reset() {
  ActivityEntityBase::Reset();
  ResetData();
}

bool FlowerActivity::ReadData() {
  _data = std::dynamic_pointer_cast<FlowerActData>(GetMiscData());
  if (!_data) _data = std::make_shared<FlowerActData>();
  SaveData();
  return true;
}

void FlowerActivity::SaveData() { SaveMiscData(_data.get()); }

void FlowerActivity::ResetData() {
  _data = nullptr;
  SaveData();
  ReadData();
}

int FlowerActivity::GetFlowerLevel() const { return _data->CurrentFlowerLevel; }

int FlowerActivity::GetFlowerProgress() const { return _data->CurrentLevelProgress; }

void FlowerActivity::SetFlowerLevel(int level) {
  _data->CurrentFlowerLevel = _data->PreFlowerLevel = level;
  SaveData();
}

void FlowerActivity::SetFlowerProgress(int progress) {
  _data->CurrentLevelProgress = progress;
  SaveData();
}

// ---- Its rows

Shared<const ActivityLevelContinuePassingInfoData> FlowerActivity::GetConfig(int stageId) const {
  const auto rows = ConfManager::Instance()
                        ->LoadCSVSheet<ActivityLevelContinuePassingInfoSheet>()
                        ->GetActivityLevelContinuePassingInfoDataList(ActivityId);
  if (!rows) return nullptr;
  const auto row = std::ranges::find_if(*rows, [&](const auto& row) { return row->StageId == stageId; });
  return row == rows->end() ? nullptr : *row;
}

Shared<const ActivityLevelContinuePassingInfoData> FlowerActivity::PeekConfig(int offset) const {
  return GetConfig(GetFlowerLevel() + offset);
}

Shared<const ActivityLevelContinuePassingInfoData> FlowerActivity::GetCurConfig() const { return PeekConfig(0); }

ActivityLevelContinuePassingInfoData FlowerActivity::RowOf(int flowerLevel) const {
  if (const auto row = GetConfig(flowerLevel)) return *row;
  if (!std::exchange(_toldOfMissingRow, true)) Log::Error("{0} no row for flower level {1}", LOG_TAG(), flowerLevel);
  ActivityLevelContinuePassingInfoData none;
  none.StageId = flowerLevel;
  return none;
}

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

// ---- What levels do to it

void FlowerActivity::OnActUniEvent(const ActivityUniqueEvent& e) {
  ActivityEntityBase::OnActUniEvent(e);
  if (!IsOpened() || !ActivityUtil::IsLevelFromMainline(e.ActId)) return;
  switch (e.Type) {
    case ActUniEventType::LevelStart:
      return LevelStartBoostBuffManager::Instance()->RaiseBuff(
          RowOf(GetFlowerLevel()).BoostBuff.value_or(std::vector<int>()));
    case ActUniEventType::LevelStartCost:
      return OnLevelStartCost();
    case ActUniEventType::LevelSucc:
      return OnLevelSucc();
    case ActUniEventType::LevelFail:
      return OnLevelFail();
    case ActUniEventType::PanelStartLevelComponent:
      return OnPrepareForPanelStartLevel(e.ExtraData.get());
    case ActUniEventType::PanelLevelQuitTip:
      return OnPrepareForLevelQuitTip(e.ExtraData.get());
    default:
      return;
  }
}

void FlowerActivity::OnLevelStartCost() {
  _data->IsStartCost = true;
  SaveData();
}

void FlowerActivity::OnLevelSucc() {
  _data->IsStartCost = false;
  _data->PreFlowerLevel = _data->CurrentFlowerLevel;
  ++_data->CurrentLevelProgress;
  if (_data->CurrentLevelProgress >= RowOf(_data->CurrentFlowerLevel).LevelContiNum && PeekConfig(1)) {
    ++_data->CurrentFlowerLevel;
    _data->CurrentLevelProgress = 0;
  }
  SaveData();
}

// A level that was begun and never ended is lost, unless it still goes on: a server's save makes events anew in the
// middle of one.
void FlowerActivity::SettleBrokenLevel() {
  if (_data->IsStartCost && !PuzzleGameMain::Instance() && !LevelResult::IsWinOpen()) OnLevelFail();
}

// A restart after a long pause ends a level, too, and keeps the events.
bool FlowerActivity::ProcessScreenplay(bool) {
  SettleBrokenLevel();
  return false;
}

void FlowerActivity::OnLevelFail() {
  const auto option = TypeUtility::GetEnumFromString<FailOption>(RowOf(_data->CurrentFlowerLevel).FailOption, false);
  if (option == FailOption::None) return;
  _data->CurrentFlowerLevel = option == FailOption::Clear ? 0 : std::max(_data->CurrentFlowerLevel - 1, 0);
  _data->PreFlowerLevel = _data->CurrentFlowerLevel;
  _data->CurrentLevelProgress = 0;
  _data->IsStartCost = false;
  SaveData();
}

// ---- What it shows around a level

void FlowerActivity::OnPrepareForPanelStartLevel(ActEventDataBase* extraData) {
  const auto* question = dynamic_cast<ActEventDataPrepareStartLevelComponent*>(extraData);
  if (!question) return;
  auto shown = std::make_shared<FlowerActLevelStartComponentData>();
  shown->SoringOrder = -SecondsToClose();
  shown->BuffBoostImageIndex = GetFlowerLevel();
  if (question->ComponentUsage == EStartLevelComponentUsage::LevelSucc) {
    shown->ToBuffBoostImageIndex = GetFlowerLevel();
    shown->ToImageType = RowOf(GetFlowerLevel()).ShowBuffImageType;
    shown->BuffBoostImageIndex = _data->PreFlowerLevel;
  }
  shown->BuffImage = RowOf(shown->BuffBoostImageIndex).ShowBuffImageType;
  question->RaiseAction("Flower/CStartLevelFlower", shown);
}

void FlowerActivity::OnPrepareForLevelQuitTip(ActEventDataBase* extraData) {
  const auto* question = dynamic_cast<ActEventDataLevelQuitTip*>(extraData);
  const auto level = PuzzleGameMain::Instance();
  const bool isFree = level && !level->HasCostMove;  // before the first move nothing withers
  if (!question || !GetCurConfig() || GetFlowerLevel() == 0 || isFree) return;
  auto lost = std::make_shared<FlowerActLevelQuitData>();
  lost->CurrentStageId = GetFlowerLevel();
  question->RaiseAction("Flower/CLevelQuitTipFlower", lost);
}
