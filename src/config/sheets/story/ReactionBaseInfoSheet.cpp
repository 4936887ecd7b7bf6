#include "config/sheets/story/ReactionBaseInfoSheet.h"

Shared<const ReactionBaseInfoData> ReactionBaseInfoSheet::GetReactionBaseInfoData(const std::string& Condition) const {
  return Find(Condition);
}
