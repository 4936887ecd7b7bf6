#pragma once
#include "config/RowSheet.h"

class CommentQuestData : public TamberUtils::CSVData {
 public:
  std::string QuestId;      // name of the screenplay
  std::string needQuestId;  // quests that must be finished first, separated by commas
  std::string desc;
};

/// The screenplays that ask the player to rate the game.
class CommentQuestSheet : public KeyedSheet<CommentQuestData, &CommentQuestData::QuestId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/CommentQuest";
  CommentQuestSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const CommentQuestData> GetCommentQuestData(const std::string& QuestId) const;
};
