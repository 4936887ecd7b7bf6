#pragma once

namespace engine {
class BinaryReader;
class BinaryWriter;
}  // namespace engine

/// An entry of the quest list.
class QuestStat {
 public:
  /// The binary format only contains QuestID and IsShowing.
  void WriteData(BinaryWriter& writer) const;
  void ReadData(BinaryReader& reader);
  std::string ToString() const;

  std::string QuestID;
  uint8_t Index = 0;              // stored in saves, but not used
  uint8_t NewIndex = 0;           // position in the list
  bool IsShowing = false;         // the list has already shown this quest to the player
  bool IsDestroying = false;      // the quest is finished; once the panel has shown that, the entry is removed
  int ChainQuestFinishIndex = 0;  // number of finished quests in the same chain; -1: in no chain
};
