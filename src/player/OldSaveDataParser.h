#pragma once

class QuestData;
class QuestDataForDay;

/// Makes a save whole again after it was read from the device or taken from the server. Stars are spent on quests only,
/// so their total tells how far the player has come. A repair never takes a star.
class OldSaveDataParser {
 public:
  static constexpr int FIX_TROPHY_THRESHOLD =
      4;  // so many stars may be spent without a quest to show for them, while there are levels
  static constexpr int CHEAT_USER_GOLD_COUNT = 1000000;  // of more, only what was bought or won stays
  static inline bool EnableFixErrorQuestDataInfoV2 = true;

  // ---- At every load, in this order.
  static void FixErrorChapterInfo();
  /// Leads on from a day that an update has taken out.
  static void FixErrorDayInfo(QuestData& questData, const std::vector<Shared<QuestDataForDay>>& days);
  /// Opens what should be open, also the first quests of a new player, and works out the progress anew.
  static void FixErrorQuestDataInfo(QuestData& questData, const QuestDataForDay& questDayConfig);
  /// Makes the quests and the stars spent agree.
  static void FixErrorQuestDataInfoV2(QuestData& questData, const QuestDataForDay& questDayConfig);
  /// Once no level is left that would earn them anew, the stars come back that no quest has to show for. Who has paid
  /// twice for one that an update has moved could not end the story without them.
  static void ReturnLastStars();
  static void FixErrorUserData();

  /// After a jump: the stars spent become what the finished quests cost.
  static void FixResetUsedTrophy(QuestData& questData, bool force);
  /// Gives a repair without a record one with its first style.
  static void CheckRepairData(const std::string& repairId);
  /// Forgets the styles chosen in this quest's screenplays, and all later ones.
  static void FixErrorRepairData(const std::string& questName);

  // ---- Steps.
  /// Finishes all that the quest requires.
  static void FixQuestIntegrity(const std::string& questId, QuestData& questData,
                                OrderedSet<std::string>& processedList);
  /// A chain's head is finished exactly when all its members are.
  static void FixChainQuestIntegrity(QuestData& questData, const QuestDataForDay& questDayConfig);
  static void FixOtherRenderData(QuestData& questData, const QuestDataForDay& questDayConfig, bool clearStat);
};
