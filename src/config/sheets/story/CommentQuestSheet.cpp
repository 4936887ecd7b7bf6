/*
 * Finds a rating screenplay by its QuestId.
 */
#include "config/sheets/story/CommentQuestSheet.h"

Shared<const CommentQuestData> CommentQuestSheet::GetCommentQuestData(const std::string& QuestId) const {
  return Find(QuestId);
}
