#pragma once

namespace Protocol {
class ProtoQuestData;
}

/// How far the player is with the quests of the day.
class QuestData {
 public:
  // TODO: the saved progress, once there are quests.
  Protocol::ProtoQuestData GenerateProtoData() const;
  std::string ToString() const;

  std::vector<std::string> QuestFinished;
  std::vector<std::string> QuestProcessing;
};
