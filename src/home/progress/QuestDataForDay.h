#pragma once
#include "config/sheets/story/DayBaseInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"

enum class FixQuestNodeType { Single, Child, Count };

/// A quest in the graph of its day's requirements. The save repair finds by it where so many stars lead.
class FixQuestNodeInfo {
 public:
  std::string ID;
  FixQuestNodeType Type = FixQuestNodeType::Single;  // Single: every way through the day passes it
  int LeastTrophyCount = 0;                          // the stars of all its ancestors
  float Traffic = 0;                                 // the share of the ways that reach it
  std::vector<std::string> ChildQuestIds;
  std::vector<std::string> AllParentQuestIds;  // with the heads of their chains
  bool IsKnown = false;                        // the three above it were found, or are being so
};

/// A day of the story with its quests, in their order.
class QuestDataForDay {
 public:
  PROPERTY const std::string& ChapterID() const;
  PROPERTY int DayIndex() const;
  /// None for a quest of another day.
  Shared<const QuestBaseInfoData> FindQuest(const std::string& questId) const;
  /// The percent of the day that it is worth.
  float ProgressOf(const QuestBaseInfoData& quest) const;

  void InitFixQuestNodeInfo();
  /// Those that require it, but for heads of chains.
  std::vector<std::string> FindChildQuests(const std::string& questId) const;
  bool IsChainFather(const std::string& questId) const;
  /// Fills the node of a quest that requires others, and theirs before it. Once.
  void InitAllParentQuestIdsAndTraffic(FixQuestNodeInfo& node, const std::string& questId);

  Shared<const DayBaseInfoData> DayBaseInfo;
  float DefaultQuestProcess = 0;
  std::vector<std::string> AllQuestName;
  TamberUtils::Rows<QuestBaseInfoData> AllQuestData;
  Table<std::string, FixQuestNodeInfo> FixQuestNodeDict;
};
