#pragma once
#include "home/progress/QuestData.h"

class QuestDataForDay;

/// The days of the story, and the player's place in them.
class QuestDataHolder : public Tracked {
 public:
  /// None before the days are built, and for a story without days.
  PROPERTY Shared<QuestDataForDay> CurrentQuestDay() const;

  void InitQuestFromUserData();
  /// Builds the days, finds the player's, and repairs the save.
  void InitOtherData();
  void InitChainDateDic();

  /// 0 when there is no such day.
  int FindDayIndex(const std::string& chapterId, int dayIndex) const;
  /// -1 when no day has the quest.
  int FindDayIndex(const std::string& questId) const;
  bool IsLastDay(const std::string& chapterId, int dayIndex) const;
  /// By the day's order; quests of other days come behind, by name.
  static Callback<int(const std::string&, const std::string&)> GetQuestComparison(Shared<QuestDataForDay> day);

  /// False when the quest is not open. The last member of a chain finishes its head too.
  bool FinishQuest(const std::string& questId, std::vector<std::string>& newlyTriggeredQuest, bool& isNoQuestLeft);
  /// Finishes this one quest and gives those that it opens; none when it is not open.
  std::optional<std::vector<std::string>> AddNewlyTriggeredQuest(const std::string& questId);
  /// The first quests of the next day; none when the day stays.
  std::optional<std::vector<std::string>> FinishDay();

  // ---- Chains. The head of one is a quest that others name; the counts are -1 for an unknown quest.
  bool IsMainTask(const std::string& questId) const;
  bool IsMainTaskOk(const std::string& questId) const;
  int GetChainQuestCount(const std::string& questId) const;
  int GetChainQuestFinishCount(const std::string& questId) const;
  /// Of a member, from 1; 0 for any other quest.
  int GetChainQuestIndex(const std::string& questId) const;

  ::QuestData QuestData;
  std::vector<Shared<QuestDataForDay>> QuestDayByDay;
  int CurrentQuestDayIndex = 0;

 private:
  void BuildDays();
  const std::vector<std::string>* MembersOf(const std::string& questId) const;

  Table<std::string, std::vector<std::string>> _chainDataDic;  // every quest of every day, with its members
};
