#pragma once
#include "home/progress/QuestStat.h"

namespace Protocol {
class ProtoQuestData;
}

/// The player's progress with the quests of the current day. Progress values are in percent. Fields with `Logic` in
/// their name contain the current progress, and fields with `Render` the progress that the quest panel has already
/// shown.
class QuestData : public Tracked {
 public:
  std::vector<std::string> QuestFinished;
  std::vector<std::string> QuestProcessing;  // quests that are open: available, but not finished
  std::vector<QuestStat> QuestStatList;
  float DayProgressLogic = 0;
  float DayProgressRender = 0;
  bool IsDayPrizeUsed = false;
  std::string ScreenplayInterrupt;
  std::vector<int> MemoryPiece;  // indexes of the pieces of a photo that were collected today
  float PieceCollectProgressLogic = 0;
  float PieceCollectProgressRender = 0;
  bool IsPiecePrizeUsed = false;

  /// Does nothing. InitFromUserData() reads the stored data.
  void Init() {}
  /// Resets the data for a new day. The caller must save.
  void Clear();
  bool IsFinished(const std::string& questId) const;
  bool IsOpen(const std::string& questId) const;
  /// Opens the quests, and adds an entry for each of them to the quest list.
  void Open(const std::vector<std::string>& questIds);

  // ---- Conversion to and from the server's format of this data. That format doesn't contain PieceCollectProgress and
  // IsPiecePrizeUsed.
  Protocol::ProtoQuestData GenerateProtoData() const;
  void OverwriteQuestData(const Protocol::ProtoQuestData& message);

  // ---- Texts for analytics reports.
  std::string ToString() const;
  std::string ToStringQuestFinished() const;
  std::string ToStringQuestProcessing() const;
  std::string ToStringQuestStatList() const;
  std::string ToStringMemoryPiece() const;

  // ---- Stored fields: SaveX() stores one, InitX() loads it, and ClearX() only deletes the stored value.
  /// The player id in the keys of the stored fields. Always empty, because these fields are stored for the device, not
  /// for a player.
  PROPERTY std::string Tag() const { return GetTag(); }
  /// Always returns an empty text.
  std::string GetTag() const { return ""; }
  void InitFromUserData();
  /// Saves all fields. They are written to disk at the end of the frame.
  void SaveAllData() const;
  /// Deletes the stored fields. The members of this object keep their values.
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
