#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Runs the operations of a finished quest that has left them to a screenplay. Only the last such quest waits.
class ActorCallQuestLua : public ScreenplayAction {
 public:
  static inline std::string QuestID;
  static inline std::vector<std::string> NewlyTriggeredQuest;

 protected:
  void Enter() override;
};
