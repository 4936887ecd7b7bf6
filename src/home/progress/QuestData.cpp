#include "home/progress/QuestData.h"

#include "LoginAccount.pb.h"
#include "engine/files/text/Text.h"

namespace {

std::string TextOf(const std::string& text) { return text; }
std::string TextOf(int number) { return ToText(number); }
std::string TextOf(const QuestStat& stat) { return stat.ToString(); }

template <class T>
std::string ToStringOfList(const char* name, const std::vector<T>& list) {
  std::string text = std::string(name) + ":[";
  for (const T& each : list) text += TextOf(each) + ";";
  return text + "];";
}

}  // namespace

void QuestData::Clear() {
  QuestFinished.clear();
  QuestProcessing.clear();
  QuestStatList.clear();
  MemoryPiece.clear();
  IsDayPrizeUsed = IsPiecePrizeUsed = false;
  DayProgressLogic = DayProgressRender = PieceCollectProgressLogic = PieceCollectProgressRender = 0;
}

bool QuestData::IsFinished(const std::string& questId) const { return std::ranges::count(QuestFinished, questId) > 0; }

bool QuestData::IsOpen(const std::string& questId) const { return std::ranges::count(QuestProcessing, questId) > 0; }

void QuestData::Open(const std::vector<std::string>& questIds) {
  for (const std::string& id : questIds) {
    QuestProcessing.push_back(id);
    QuestStatList.push_back({.QuestID = id});
  }
}

Protocol::ProtoQuestData QuestData::GenerateProtoData() const {
  Protocol::ProtoQuestData message;
  message.set_dayprogressrender(DayProgressRender);
  message.set_dayprogresslogic(DayProgressLogic);
  message.mutable_questfinished()->Assign(QuestFinished.begin(), QuestFinished.end());
  message.mutable_questprocessing()->Assign(QuestProcessing.begin(), QuestProcessing.end());
  message.set_isdayprizeused(IsDayPrizeUsed);
  message.set_screenplayinterrupt(ScreenplayInterrupt);
  for (const QuestStat& stat : QuestStatList) {
    Protocol::QuestInfo& info = *message.add_queststats();
    info.set_index(stat.Index);
    info.set_newindex(stat.NewIndex);
    info.set_questid(stat.QuestID);
    info.set_isshowing(stat.IsShowing);
    info.set_isdestroying(stat.IsDestroying);
    info.set_chainquestfinishindex(stat.ChainQuestFinishIndex);
  }
  message.mutable_memorypieces()->Assign(MemoryPiece.begin(), MemoryPiece.end());
  return message;
}

void QuestData::OverwriteQuestData(const Protocol::ProtoQuestData& message) {
  DayProgressRender = message.dayprogressrender();
  DayProgressLogic = message.dayprogresslogic();
  QuestFinished.assign(message.questfinished().begin(), message.questfinished().end());
  QuestProcessing.assign(message.questprocessing().begin(), message.questprocessing().end());
  IsDayPrizeUsed = message.isdayprizeused();
  ScreenplayInterrupt = message.screenplayinterrupt();
  QuestStatList.clear();
  for (const Protocol::QuestInfo& info : message.queststats())
    QuestStatList.push_back({info.questid(), static_cast<uint8_t>(info.index()), static_cast<uint8_t>(info.newindex()),
                             info.isshowing(), info.isdestroying(), info.chainquestfinishindex()});
  MemoryPiece.assign(message.memorypieces().begin(), message.memorypieces().end());
  SaveAllData();
}

std::string QuestData::ToString() const {
  return "[\n" + ToStringQuestFinished() + ToStringQuestProcessing() + ToStringQuestStatList() + ToStringMemoryPiece() +
         Format("IsDayPrizeUsed: {0}\n", ToText(IsDayPrizeUsed)) + Format("DayProgressLogic: {0}\n", DayProgressLogic) +
         Format("DayProgressRender: {0}\n", DayProgressRender) +
         Format("PieceCollectProgressLogic: {0}\n", PieceCollectProgressLogic) +
         Format("PieceCollectProgressRender: {0}\n", PieceCollectProgressRender) +
         Format("IsPiecePrizeUsed: {0}\n", ToText(IsPiecePrizeUsed)) + "];\n";
}

std::string QuestData::ToStringQuestFinished() const { return ToStringOfList("QuestFinished", QuestFinished); }
std::string QuestData::ToStringQuestProcessing() const { return ToStringOfList("QuestProcessing", QuestProcessing); }
std::string QuestData::ToStringQuestStatList() const { return ToStringOfList("QuestStatList", QuestStatList); }
std::string QuestData::ToStringMemoryPiece() const { return ToStringOfList("MemoryPiece", MemoryPiece); }
