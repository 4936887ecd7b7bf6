#pragma once
#include "home/progress/QuestData.h"

class QuestDataForDay;

/// The days of the story, and how far the player has come.
class QuestDataHolder : public Tracked {
 public:
  /// Returns null before InitOtherData() has loaded the days, and if the story has no days.
  PROPERTY Shared<QuestDataForDay> CurrentQuestDay() const;

  void InitQuestFromUserData();
  /// Loads the days, finds the player's current day, and corrects errors in the saved quests.
  void InitOtherData();
  /// Finds the members of each chain of quests.
  void InitChainDateDic();

  /// Returns 0 if there is no such day.
  int FindDayIndex(const std::string& chapterId, int dayIndex) const;
  /// Returns -1 if no day contains the quest.
  int FindDayIndex(const std::string& questId) const;
  /// Returns true for the last day of the whole story, not of the chapter.
  bool IsLastDay(const std::string& chapterId, int dayIndex) const;
  /// Compares quest ids by their order in the day. Quests of other days come last, sorted by name.
  static Callback<int(const std::string&, const std::string&)> GetQuestComparison(Shared<QuestDataForDay> day);

  /// Returns false if the quest is not open. Finishing the last quest of a chain also finishes the head of the chain.
  bool FinishQuest(const std::string& questId, std::vector<std::string>& newlyTriggeredQuest, bool& isNoQuestLeft);
  /// Finishes only this quest, without the head of its chain. Returns the quests that are open now because of it, or
  /// nullopt if the quest was not open.
  std::optional<std::vector<std::string>> AddNewlyTriggeredQuest(const std::string& questId);
  /// Starts the next day and returns its first quests. Returns nullopt if this day has unfinished quests or is the last
  /// one.
  std::optional<std::vector<std::string>> FinishDay();

  // ---- Chains: a chain consists of several quests that name the same head in their ChainId. The head is a quest, too.
  // The counts are -1 for unknown quests.
  /// Returns true if the quest is the head of a chain.
  bool IsMainTask(const std::string& questId) const;
  /// Returns true if all quests of the chain are finished. Ignores the head itself.
  bool IsMainTaskOk(const std::string& headId) const;
  /// Returns the number of quests in the chain, without its head.
  int GetChainQuestCount(const std::string& headId) const;
  int GetChainQuestFinishCount(const std::string& headId) const;
  /// Returns the position of the quest in its chain, from 1. Returns 0 if it isn't in a chain, and -1 if it is unknown.
  int GetChainQuestIndex(const std::string& questId) const;

  ::QuestData QuestData;
  std::vector<Shared<QuestDataForDay>> QuestDayByDay;
  int CurrentQuestDayIndex = 0;

 private:
  void BuildDays();
  const std::vector<std::string>* ChainMembersOf(const std::string& questId) const;

  /// By quest id: the quests of the chain that this quest is the head of. Empty for all other quests.
  Table<std::string, std::vector<std::string>> _chainDataDic;
};
