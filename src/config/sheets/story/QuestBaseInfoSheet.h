#pragma once
#include "config/RowSheet.h"

class QuestBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string QuestId;
  std::vector<std::string> RequireQuestID;  // earlier quests of its day
  std::string Title;
  std::string Icon;
  std::string BtnTitle;
  int StarCount = 0;
  int Progress = 0;     // percent of its day; below 0 the day's default share
  std::string ChainId;  // the head of its chain
  std::string NewQuestDesc;
  std::string StartScreenplay;   // plays when it is the first quest that a finish opens
  std::string FinishScreenplay;  // plays when it is started; its end finishes the quest
  int MemoryPiece = 0;
  std::string PackRequired;
  int CompletionDegree = 0;  // towards the next memory piece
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
  /// Those that are neither finished nor open, and wait for nothing.
  static std::vector<std::string> FindNewAppearQuests(const TamberUtils::Rows<QuestBaseInfoData>& quests,
                                                      const std::vector<std::string>& finished,
                                                      const std::vector<std::string>& processing);
  static bool IsAllRequireQuestFinished(const QuestBaseInfoData& quest, const std::vector<std::string>& finished);
};
