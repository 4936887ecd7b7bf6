#include "events/bird/ShurikenActivity.h"

#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/bird/PCCAShruikenEnergyConverter.h"
#include "events/bird/ShruikenShootEvent.h"
#include "framework/MarlowEventManager.h"

using MarlowFramework::MarlowEventManager;

// ---- Saved data

bool ShurikenActivity::ReadData() {
  _data = StoredMiscDataOr(std::make_shared<ShurikenActData>());
  SaveData();
  return true;
}

void ShurikenActivity::SaveData() { SaveMiscData(_data.get()); }

StreakActivity::Streak ShurikenActivity::TheStreak() const {
  return {_data->CurrentLevel, _data->CurrentLevelProgress, _data->PreLevel, _data->IsStartCost};
}

bool ShurikenActivity::AnimatesStepLoss() const { return true; }

bool ShurikenActivity::ActOpen() const { return IsOpen(); }
int ShurikenActivity::GetShurikenLevel() const { return CurrentStep(); }
int ShurikenActivity::GetPreShurikenLevel() const { return RowOf(_data->PreLevel).StageId; }
int ShurikenActivity::GetShurikenProgress() const { return _data->CurrentLevelProgress; }
int ShurikenActivity::GetShurikenTimes() const { return _shurikenTimesInOneMatch; }

void ShurikenActivity::SetShurikenLevel(int level) {
  _data->CurrentLevel = _data->PreLevel = level;
  _data->CurrentLevelProgress = 0;
  SaveData();
}

void ShurikenActivity::SetShurikenProgress(int progress) {
  _data->CurrentLevelProgress = progress;
  SaveData();
}

std::string ShurikenActivity::GetCurLevelInfo() const {
  const auto row = RowOf(GetShurikenLevel());
  std::vector<std::string> energy;
  for (const int one : row.BoostBuff.value_or(std::vector<int>())) energy.push_back(ToText(one));
  return Format("{0} BoostBuff:[{1}]", ActivityUtil::ObjectToJsonBySpace(&row), Join(energy, ","));
}

std::string ShurikenActivity::GetDataInfo() const { return ActivityUtil::ObjectToJsonBySpace(_data.get()); }

// ---- Access while the event is open

Ref<ShurikenActivity> ShurikenActivity::GetActInsWhenOpen() {
  const auto bird = ActivityManager::Instance()->GetActivity<ShurikenActivity>(ActivityManager::Shuriken);
  return bird && bird->ActOpen() ? bird : nullptr;
}

int ShurikenActivity::GetCurrentStage() {
  const auto bird = GetActInsWhenOpen();
  return bird ? bird->GetShurikenLevel() : -1;
}

int ShurikenActivity::GetCurrentShurikenTimes() {
  const auto bird = GetActInsWhenOpen();
  return bird ? bird->GetShurikenTimes() : -1;
}

bool ShurikenActivity::TryGetCurConfig(Shared<const ActivityLevelContinuePassingInfoData>& row) const {
  row = GetCurConfig();
  return row != nullptr;
}

bool ShurikenActivity::TryGenConverterInLevel(Ref<Transform> parent) {
  const auto bird = parent ? GetActInsWhenOpen() : nullptr;
  Shared<const ActivityLevelContinuePassingInfoData> row;
  if (!bird || !bird->TryGetCurConfig(row) || row->StageId <= 0 || row->EnergyTotal <= 0)
    return false;  // with EnergyTotal 0, the bird would throw planes endlessly
  const auto original = GameAssetManager::LoadPrefab(PCCAShruikenEnergyConverter::Template);
  if (!original) return false;
  original->Copy(parent->Object())->Get<PCCAShruikenEnergyConverter>()->Init(*row);
  return true;
}

// ---- Reactions to levels

void ShurikenActivity::InitActivityListeners() {
  StreakActivity::InitActivityListeners();
  MarlowEventManager::Listen(this, &ShurikenActivity::OnShuriken);
}

void ShurikenActivity::DestroyActivityListeners() {
  StreakActivity::DestroyActivityListeners();
  MarlowEventManager::StopListening(this, &ShurikenActivity::OnShuriken);
}

void ShurikenActivity::OnShuriken(const ShruikenShootEvent&) { ++_shurikenTimesInOneMatch; }

void ShurikenActivity::OnLevelStart() { _shurikenTimesInOneMatch = 0; }

void ShurikenActivity::OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) {
  auto shown = std::make_shared<ShurikenLevelStartComponentData>();
  shown->SoringOrder = -SecondsToClose();
  shown->CurrentStage = GetShurikenLevel();
  shown->LastRenderStage = GetPreShurikenLevel();
  _data->PreLevel = _data->CurrentLevel;  // show each change only once
  SaveData();
  question.RaiseAction("Shuriken/CStartLevelShuriken", shown);
}

void ShurikenActivity::OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) {
  auto lost = std::make_shared<ShurikenActLevelQuitData>();
  lost->CurrentStageId = GetShurikenLevel();
  question.RaiseAction("Shuriken/CLevelQuitTipShuriken", lost);
}
