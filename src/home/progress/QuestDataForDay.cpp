#include "home/progress/QuestDataForDay.h"

namespace {

constexpr float AllTraffic = 0.99f;

bool IsRoot(const QuestBaseInfoData& quest) { return quest.RequireQuestID.empty() || quest.RequireQuestID[0].empty(); }

}  // namespace

const std::string& QuestDataForDay::ChapterID() const { return DayBaseInfo->ChapterID; }

int QuestDataForDay::DayIndex() const { return DayBaseInfo->DayIndex; }

Shared<const QuestBaseInfoData> QuestDataForDay::FindQuest(const std::string& questId) const {
  const size_t place = std::ranges::find(AllQuestName, questId) - AllQuestName.begin();
  return place < AllQuestData.size() ? AllQuestData[place] : nullptr;
}

float QuestDataForDay::ShareOfDayProgress(const QuestBaseInfoData& quest) const {
  return quest.Progress < 0 ? DefaultQuestProcess : static_cast<float>(quest.Progress);
}

bool QuestDataForDay::IsChainFather(const std::string& questId) const {
  return std::ranges::any_of(AllQuestData, [&](const auto& quest) { return quest->ChainId == questId; });
}

std::vector<std::string> QuestDataForDay::FindChildQuests(const std::string& questId) const {
  std::vector<std::string> children;
  for (const auto& quest : AllQuestData)
    if (std::ranges::count(quest->RequireQuestID, questId) && !IsChainFather(quest->QuestId))
      children.push_back(quest->QuestId);
  return children;
}

void QuestDataForDay::InitFixQuestNodeInfo() {
  FixQuestNodeDict.Clear();
  const auto roots = std::ranges::count_if(AllQuestData, [](const auto& quest) { return IsRoot(*quest); });
  for (const auto& quest : AllQuestData) {
    FixQuestNodeInfo& node = FixQuestNodeDict[quest->QuestId];
    node.ID = quest->QuestId;
    node.ChildQuestIds = FindChildQuests(quest->QuestId);
    node.IsKnown = IsRoot(*quest);
    if (!node.IsKnown) continue;
    node.Traffic = 1.f / static_cast<float>(roots);
    node.Type = roots > 1 ? FixQuestNodeType::Child : FixQuestNodeType::Single;
  }
  for (const auto& quest : AllQuestData)
    InitAllParentQuestIdsAndTraffic(FixQuestNodeDict[quest->QuestId], quest->QuestId);
}

void QuestDataForDay::InitAllParentQuestIdsAndTraffic(FixQuestNodeInfo& node, const std::string& questId) {
  const auto quest = FindQuest(questId);
  if (!quest || std::exchange(node.IsKnown, true)) return;
  OrderedSet<std::string> ancestors;
  for (const std::string& requiredId : quest->RequireQuestID) {
    FixQuestNodeInfo* parent = FixQuestNodeDict.Find(requiredId);
    if (!parent) {
      Log::Error("[quest] {} requires {}, which is no quest of its day", questId, requiredId);
      continue;
    }
    if (!parent->IsKnown) Log::Info("fatherInfo.AllParentQuestIds is null, recursive calculate it");
    InitAllParentQuestIdsAndTraffic(*parent, requiredId);
    ancestors.AddAll(parent->AllParentQuestIds);
    if (!ancestors.Add(requiredId)) Log::Error("Warning: shouldn't contain fatherId");
    if (FixQuestNodeDict.Has(quest->ChainId)) ancestors.Add(quest->ChainId);
    node.Traffic += parent->Traffic / static_cast<float>(std::max<size_t>(parent->ChildQuestIds.size(), 1));
  }
  node.AllParentQuestIds = ancestors.Items();
  node.Type = node.Traffic > AllTraffic ? FixQuestNodeType::Single : FixQuestNodeType::Child;
  for (const auto& other : AllQuestData)
    if (ancestors.Has(other->QuestId)) node.LeastTrophyCount += other->StarCount;
}
