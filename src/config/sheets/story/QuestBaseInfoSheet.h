#pragma once
#include "config/RowSheet.h"

class QuestBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string QuestId;
  std::vector<std::string> RequireQuestID;  // quests of the same day that must be finished first
  std::string Title;
  std::string Icon;
  std::string BtnTitle;
  int StarCount = 0;
  int Progress = 0;     // percent of the day's progress; below 0: an equal share
  std::string ChainId;  // quest that is finished when all quests with this ChainId are finished
  std::string NewQuestDesc;
  /// When a finished quest opens other quests, the StartScreenplay of the first opened quest is played.
  std::string StartScreenplay;
  /// Played when the player starts the quest. The quest is finished when the screenplay ends.
  std::string FinishScreenplay;
  int MemoryPiece = 0;
  std::string PackRequired;
  int CompletionDegree = 0;  // points towards the next memory piece
};

/// All quests of the story.
class QuestBaseInfoSheet : public KeyedSheet<QuestBaseInfoData, &QuestBaseInfoData::QuestId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/QuestBaseInfo";
  QuestBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 500) {}

  Shared<const QuestBaseInfoData> GetQuestBaseInfoData(const std::string& QuestId) const;
};

class QuestBaseInfoDataHelper {
 public:
  /// Returns the quests that are neither finished nor open, and whose required quests are all finished.
  static std::vector<std::string> FindNewAppearQuests(const TamberUtils::Rows<QuestBaseInfoData>& quests,
                                                      const std::vector<std::string>& finished,
                                                      const std::vector<std::string>& processing);
  static bool IsAllRequireQuestFinished(const QuestBaseInfoData& quest, const std::vector<std::string>& finished);
};
