#include "config/sheets/story/QuestBaseInfoSheet.h"

Shared<const QuestBaseInfoData> QuestBaseInfoSheet::GetQuestBaseInfoData(const std::string& QuestId) const {
  return Find(QuestId);
}

std::vector<std::string> QuestBaseInfoDataHelper::FindNewAppearQuests(
    const TamberUtils::Rows<QuestBaseInfoData>& quests, const std::vector<std::string>& finished,
    const std::vector<std::string>& processing) {
  std::vector<std::string> appearing;
  for (const auto& quest : quests) {
    if (std::ranges::count(finished, quest->QuestId) || std::ranges::count(processing, quest->QuestId)) continue;
    if (IsAllRequireQuestFinished(*quest, finished)) appearing.push_back(quest->QuestId);
  }
  return appearing;
}

bool QuestBaseInfoDataHelper::IsAllRequireQuestFinished(const QuestBaseInfoData& quest,
                                                        const std::vector<std::string>& finished) {
  return std::ranges::all_of(quest.RequireQuestID,
                             [&](const std::string& id) { return id.empty() || std::ranges::count(finished, id); });
}
