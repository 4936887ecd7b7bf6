#pragma once

namespace engine {
class BinaryReader;
class BinaryWriter;
}  // namespace engine

/// An entry of the quest list.
class QuestStat {
 public:
  /// The binary form has only the quest and IsShowing.
  void WriteData(BinaryWriter& writer) const;
  void ReadData(BinaryReader& reader);
  std::string ToString() const;

  std::string QuestID;
  uint8_t Index = 0;
  uint8_t NewIndex = 0;           // its place in the list
  bool IsShowing = false;         // the player has seen it
  bool IsDestroying = false;      // finished; it leaves when the list has shown that
  int ChainQuestFinishIndex = 0;  // finished members of its chain at that moment; -1 without a chain
};
