#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Executes the operations (changes to the home) of a quest that was finished with
/// QuestManager::FinishQuestWithoutCallLua(). So the screenplay decides when the home changes. Only the last such quest
/// is remembered.
class ActorCallQuestLua : public ScreenplayAction {
 public:
  static inline std::string QuestID;
  static inline std::vector<std::string> NewlyTriggeredQuest;

 protected:
  void Enter() override;
};
