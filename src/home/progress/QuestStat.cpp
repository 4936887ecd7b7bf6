#include "home/progress/QuestStat.h"

#include "engine/files/Binary.h"
#include "engine/files/text/Text.h"

void QuestStat::WriteData(BinaryWriter& writer) const {
  writer.WriteText(QuestID);
  writer.Write(IsShowing);
}

void QuestStat::ReadData(BinaryReader& reader) {
  QuestID = reader.ReadText();
  IsShowing = reader.Read<bool>();
}

std::string QuestStat::ToString() const {
  return Format("[{0}:{1}:{2}:{3}:{4}:{5}];", QuestID, int{Index}, int{NewIndex}, ToText(IsShowing),
                ToText(IsDestroying), ChainQuestFinishIndex);
}
