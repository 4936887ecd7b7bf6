#include "services/reports/SensorsAnalysisManager.h"
#include "engine/files/text/Text.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/LevelSource.h"
#include "events/bird/ShurikenActivity.h"
#include "events/coffer/SafeboxActivity.h"
#include "events/courtyard/ConstructActivityConfiger.h"
#include "events/courtyard/ConstructConfigurableActivity.h"
#include "events/flowers/FlowerActivity.h"
#include "events/seaside/SublineConstructAct.h"
#include "events/trip/HawaiiTripManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

std::string SensorsAnalysisManager::LevelName() {
  auto entry = CanReport() ? GameLevelManager::Instance()->GetLevelArrangeItem() : nullptr;
  return entry ? entry->LevelName : "";
}

int SensorsAnalysisManager::LevelVersion() {
  auto entry = CanReport() ? GameLevelManager::Instance()->GetLevelArrangeItem() : nullptr;
  return entry ? entry->LevelVersion : 0;
}

std::string SensorsAnalysisManager::TripLevelName() {
  auto trip = HawaiiTripManager::Instance();
  return trip ? trip->GetCurrentStageLevel() : "";
}

Json SensorsAnalysisManager::Attempt() {
  return Json().Set("int0", AnalysisConstant::FailedTime()).Set("int11", LevelVersion());
}

Json SensorsAnalysisManager::LevelExitProperties(const std::string& goal_left, const std::string& goal_left_hp,
                                                 int have_moved, int plus_five, int preitem, int item) {
  Json own;
  FillLevelCommon(own);
  FillSubLevelInfo(own);
  own.Set("str4", goal_left).Set("str5", goal_left_hp).Set("int1", have_moved);
  return own.Set("int4", plus_five).Set("int5", preitem).Set("int6", item);
}

void SensorsAnalysisManager::FillLevelCommon(Json& data) {
  const int failures = LevelSource::Current().GetLevelReportData().Failures.value_or(AnalysisConstant::FailedTime());
  data.Set("str0", LevelName()).Set("int0", failures).Set("int11", LevelVersion());
  data.Set("str1", GameLevelManager::GetLevelType());
  FillEventStages(data, true);
  FillConstructActivityInfo(data);
}

void SensorsAnalysisManager::FillEventStages(Json& data, bool withSublineLives) {
  data.Set("int7", FlowerActivity::GetFlowerStageForAnalysis());
  if (withSublineLives) data.Set("int8", SublineConstructAct::GetLifeForAnalysis());
  data.Set("int9", ShurikenActivity::GetCurrentStage()).Set("int12", ShurikenActivity::GetCurrentShurikenTimes());
}

void SensorsAnalysisManager::FillConstructActivityInfo(Json& data) {
  if (!ActivityUtil::IsLevelFromMainline(GameLevelManager::LevelFromActivity)) return;
  auto event =
      ActivityManager::Instance()->GetActivity<ConstructConfigurableActivity>(ConstructActivityConfiger::GetActId());
  if (std::string tag = event ? event->GetLevelAnalysisInfo() : ""; !tag.empty()) data.Set("str2", tag);
}

void SensorsAnalysisManager::FillLevelSeqInfo(Json& data) {
  if (auto place = LevelSource::Current().GetLevelReportData().Place) data.Set("int10", *place);
}

void SensorsAnalysisManager::FillInfiniteLevelInfo(Json& data) {
  const LevelReportData figures = LevelSource::Current().GetLevelReportData();
  if (figures.GraceLeft) data.Set("int5", *figures.GraceLeft);
  if (figures.Round) data.Set("int4", *figures.Round);
}

void SensorsAnalysisManager::FillSubLevelInfo(Json& data) {
  auto statistics = PuzzleGameMain::GameStatistics();
  if (!statistics) return;
  for (int key = 101; int movesLeft : statistics->GamePuzzleInfo.StepsPerSubBoard)
    data.Set(Format("int{0}", key++), movesLeft);
}

void SensorsAnalysisManager::FillSafeboxAddCoin(Json& data) {
  auto safebox = ActivityManager::Instance()->GetActivity<SafeboxActivity>(ActivityManager::SAFEBOX);
  if (safebox && safebox->SafeboxOpen()) data.Set("int2", safebox->GetLevelPassAddCoinValueForSensorsAnalysis());
}
