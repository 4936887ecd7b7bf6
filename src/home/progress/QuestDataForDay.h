#pragma once
#include "config/sheets/story/DayBaseInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"

enum class FixQuestNodeType { Single, Child, Count };

/// A quest as a node in the dependency graph of its day. When a save is repaired, the graph shows which quests a player
/// with a certain number of spent stars must have finished.
class FixQuestNodeInfo {
 public:
  std::string ID;
  /// Single: every path through the graph leads through this quest.
  FixQuestNodeType Type = FixQuestNodeType::Single;
  /// Cost of all quests in AllParentQuestIds, in stars.
  int LeastTrophyCount = 0;
  /// The share of the paths through the graph that contain this quest, from 0 to 1.
  float Traffic = 0;
  std::vector<std::string> ChildQuestIds;
  /// All quests that this one requires, directly or indirectly. Also contains the heads of the chains that these quests
  /// belong to (see QuestDataHolder).
  std::vector<std::string> AllParentQuestIds;
  /// True if this node has been calculated, or if its calculation has started.
  bool IsKnown = false;
};

/// A day of the story and its quests, in the order in which the game's quest data lists them.
class QuestDataForDay {
 public:
  PROPERTY const std::string& ChapterID() const;
  PROPERTY int DayIndex() const;
  /// Returns null if the quest doesn't belong to this day.
  Shared<const QuestBaseInfoData> FindQuest(const std::string& questId) const;
  /// Returns how much the quest adds to the progress of the day, in percent.
  float ShareOfDayProgress(const QuestBaseInfoData& quest) const;

  /// Fills FixQuestNodeDict, the dependency graph of the day's quests.
  void InitFixQuestNodeInfo();
  /// Returns the quests that directly require this one. Leaves out quests that are the head of a chain (see
  /// QuestDataHolder).
  std::vector<std::string> FindChildQuests(const std::string& questId) const;
  bool IsChainFather(const std::string& questId) const;
  /// Fills in `node` for a quest that requires others: the list of all quests that it requires directly or indirectly,
  /// and their cost. First does the same for each required quest. Does nothing if the node is already filled in.
  void InitAllParentQuestIdsAndTraffic(FixQuestNodeInfo& node, const std::string& questId);

  Shared<const DayBaseInfoData> DayBaseInfo;
  float DefaultQuestProcess = 0;
  std::vector<std::string> AllQuestName;
  TamberUtils::Rows<QuestBaseInfoData> AllQuestData;
  Table<std::string, FixQuestNodeInfo> FixQuestNodeDict;
};
