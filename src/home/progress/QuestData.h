#pragma once
#include "home/progress/QuestStat.h"

namespace Protocol {
class ProtoQuestData;
}

/// How far the player is with the quests of the day. Of each progress, in percent, Logic is the true value and Render
/// what the panel has shown so far.
class QuestData : public Tracked {
 public:
  std::vector<std::string> QuestFinished;
  std::vector<std::string> QuestProcessing;  // open
  std::vector<QuestStat> QuestStatList;
  float DayProgressLogic = 0;
  float DayProgressRender = 0;
  bool IsDayPrizeUsed = false;
  std::string ScreenplayInterrupt;
  std::vector<int> MemoryPiece;  // collected today
  float PieceCollectProgressLogic = 0;
  float PieceCollectProgressRender = 0;
  bool IsPiecePrizeUsed = false;

  void Init() {}
  /// For a new day. Saves nothing.
  void Clear();
  bool IsFinished(const std::string& questId) const;
  bool IsOpen(const std::string& questId) const;
  /// With a new entry in the list.
  void Open(const std::vector<std::string>& questIds);

  // ---- The server's copy, which knows nothing of the piece's progress and prize.
  Protocol::ProtoQuestData GenerateProtoData() const;
  void OverwriteQuestData(const Protocol::ProtoQuestData& message);

  // ---- Texts for reports.
  std::string ToString() const;
  std::string ToStringQuestFinished() const;
  std::string ToStringQuestProcessing() const;
  std::string ToStringQuestStatList() const;
  std::string ToStringMemoryPiece() const;

  // ---- The device's store. Init reads a field's entry, Clear deletes it.
  /// Whose entries these are: the device's, whoever plays.
  PROPERTY std::string Tag() const { return GetTag(); }
  std::string GetTag() const { return ""; }
  void InitFromUserData();
  /// To the disk.
  void SaveAllData() const;
  void DeleteAllData() const;
  void SaveQuestFinished() const;
  void InitQuestFinished();
  void ClearQuestFinished() const;
  void SaveQuestProcessing() const;
  void InitQuestProcessing();
  void ClearQuestProcessing() const;
  void SaveQuestStatList() const;
  void InitQuestStatList();
  void ClearQuestStatList() const;
  void SaveDayProgressLogic() const;
  void InitDayProgressLogic();
  void ClearDayProgressLogic() const;
  void SaveDayProgressRender() const;
  void InitDayProgressRender();
  void ClearDayProgressRender() const;
  void SaveIsDayPrizeUsed() const;
  void InitIsDayPrizeUsed();
  void ClearIsDayPrizeUsed() const;
  void SaveScreenplayInterrupt() const;
  void InitScreenplayInterrupt();
  void ClearScreenplayInterrupt() const;
  void SaveMemoryPiece() const;
  void InitMemoryPiece();
  void ClearMemoryPiece() const;
  void SavePieceCollectProgressLogic() const;
  void InitPieceCollectProgressLogic();
  void ClearPieceCollectProgressLogic() const;
  void SavePieceCollectProgressRender() const;
  void InitPieceCollectProgressRender();
  void ClearPieceCollectProgressRender() const;
  void SaveIsPiecePrizeUsed() const;
  void InitIsPiecePrizeUsed();
  void ClearIsPiecePrizeUsed() const;
};
