#include "home/progress/QuestManager.h"
#include "config/ConfManager.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "home/progress/QuestDataForDay.h"
#include "player/UserInfoManager.h"

namespace {

// The day is complete if its progress in percent is at least this value. Each quest adds a rounded number to the
// progress, so the sum may be slightly below 100.
constexpr float FullDay = 99.9f;

}  // namespace

std::string QuestManager::CurrentChapter() const {
  return CurrentQuestForDay() ? CurrentQuestForDay()->ChapterID() : "";
}
int QuestManager::CurrentDay() const { return CurrentQuestForDay() ? CurrentQuestForDay()->DayIndex() : 0; }
int QuestManager::CurrentQuestDayIndex() const { return _questDataHolder.CurrentQuestDayIndex; }
Shared<QuestDataForDay> QuestManager::CurrentQuestForDay() const { return _questDataHolder.CurrentQuestDay(); }

Shared<QuestDataForDay> QuestManager::NextQuestDay() const {
  const int next = CurrentQuestDayIndex() + 1;
  return next < std::ssize(_questDataHolder.QuestDayByDay) ? _questDataHolder.QuestDayByDay[next] : nullptr;
}

float QuestManager::DayProgressLogic() const { return _questDataHolder.QuestData.DayProgressLogic; }
void QuestManager::SetDayProgressLogic(float value) { Data().DayProgressLogic = value; }
float QuestManager::DayProgressRender() const { return _questDataHolder.QuestData.DayProgressRender; }
void QuestManager::SetDayProgressRender(float value) { Data().DayProgressRender = value; }

bool QuestManager::IsDayProgressFinished() const { return DayProgressLogic() >= FullDay; }

bool QuestManager::IsDayFinished() const {
  return IsDayProgressFinished() && _questDataHolder.QuestData.QuestProcessing.empty();
}

bool QuestManager::IsLastDay() const { return _questDataHolder.IsLastDay(CurrentChapter(), CurrentDay()); }

bool QuestManager::HasQuest() const { return !IsLastDay() || !_questDataHolder.QuestData.QuestProcessing.empty(); }

void QuestManager::CheckDayPrize() {
  if (!IsDayProgressFinished()) return;
  if (std::exchange(Data().IsDayPrizeUsed, true)) CheckFinishDay();
}

// Does nothing by default. Scripts can override it.
void QuestManager::CheckFinishDay() {}

void QuestManager::FinishDay() {
  Data().PieceCollectProgressLogic = Data().PieceCollectProgressRender = 0;
  CurrentPieceScore = GetNextPieceScore();
  Data().IsPiecePrizeUsed = false;
  if (auto opened = _questDataHolder.FinishDay())
    for (const std::string& id : *opened) CallQuestOperations(id, "OnQuestStart");
  SaveData(false);
  Tessel::Construct::UserInfoManager::Instance()->SaveData();
}

std::vector<std::string> QuestManager::GetQuestList() const { return GetQuestList(CurrentChapter(), CurrentDay()); }

std::vector<std::string> QuestManager::GetQuestList(const std::string& chapterId, int dayIndex) const {
  if (!_isInited || _questDataHolder.QuestDayByDay.empty()) return {};
  return _questDataHolder.QuestDayByDay[_questDataHolder.FindDayIndex(chapterId, dayIndex)]->AllQuestName;
}

int QuestManager::GetDayIndexByQuestId(const std::string& questId) const {
  return _questDataHolder.FindDayIndex(questId);
}

const QuestManager::KeyPoints& QuestManager::GetTrophyUsedKeyPoints() {
  auto quests = ConfManager::Instance()->LoadQuestBaseInfoSheet();
  auto listed = ConfManager::Instance()->LoadDayQuestInfoSheet();
  trophyUsedKeyPoints.Clear();
  int sum = 0;
  for (const auto& entry : listed->DataArray) {
    auto& [ofTheDay, untilItsEnd] = trophyUsedKeyPoints[entry->ChapterID][entry->DayIndex];
    auto quest = quests->GetQuestBaseInfoData(entry->QuestID);
    const int stars = quest && !IsMainTask(entry->QuestID) ? quest->StarCount : 0;
    ofTheDay += stars;
    untilItsEnd = sum += stars;
  }
  return trophyUsedKeyPoints;
}
