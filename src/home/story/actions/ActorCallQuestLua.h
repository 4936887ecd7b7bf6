#pragma once

// TODO: the screenplay's step that runs the operations of a finish that waits here.
class ActorCallQuestLua {
 public:
  static inline std::string QuestID;
  static inline std::vector<std::string> NewlyTriggeredQuest;
};
