#include "home/story/actions/ActorCallQuestLua.h"

#include "home/progress/QuestManager.h"

void ActorCallQuestLua::Enter() {
  Finish();
  if (QuestID.empty()) return;
  const std::vector<std::string> opened = std::exchange(NewlyTriggeredQuest, {});
  QuestManager::CallQuestOperations(std::exchange(QuestID, ""), "OnQuestComplete");
  for (const std::string& id : opened) QuestManager::CallQuestOperations(id, "OnQuestStart");
}
