#pragma once
#include "config/RowSheet.h"

class PuzzlePieceInfoData : public TamberUtils::CSVData {
 public:
  std::string Chapter;
  int Day = 0;
  int PieceIndex = 0;         // in the photograph; 0 is never recorded
  int PieceCollectScore = 0;  // at which it is complete
  int PieceReward = 0;        // a bonus, or 0
};

/// The memory pieces, by rising score. A score also names its piece.
class PuzzlePieceInfoSheet : public KeyedSheet<PuzzlePieceInfoData, &PuzzlePieceInfoData::PieceCollectScore> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/PuzzlePieceInfo";
  static constexpr int BehindTheLast = std::numeric_limits<int>::max();
  PuzzlePieceInfoSheet() : KeyedSheet(CONFIG_PATH, 180) {}
  void Init() override;

  Shared<const PuzzlePieceInfoData> GetPuzzlePieceInfoData(int PieceCollectScore) const;
  /// The first piece for a score that names none; none only without rows.
  Shared<const PuzzlePieceInfoData> GetCurrentPieceInfo(int score) const;
  /// 0 before the first, and for a score that names no piece.
  int GetPreviousPieceInfo(int score) const;
  /// The first piece's for a score that names none.
  int GetNextPieceInfo(int score) const;
  /// The piece that is being filled; without canRefresh the last one that is full.
  int GetCurrentPieceCollectScore(int totalScore, bool canRefresh) const;
  std::vector<int> GetUnlockedPieceIndexsByCurrentDay(int totalScore, const std::string& chapter, int day,
                                                      int currentPieceScore, bool hasQuest) const;
  /// How far the total has come towards this piece, in percent and not clamped.
  float GetPieceProgress(int totalScore, int score) const;

 private:
  int PlaceOf(int score) const;
  int FirstScore() const;
};
