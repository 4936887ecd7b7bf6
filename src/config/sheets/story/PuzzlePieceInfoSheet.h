#pragma once
#include "config/RowSheet.h"

class PuzzlePieceInfoData : public TamberUtils::CSVData {
 public:
  std::string Chapter;
  int Day = 0;
  int PieceIndex = 0;         // number in the photo; a piece with number 0 isn't stored in the save
  int PieceCollectScore = 0;  // score at which the piece is complete
  int PieceReward = 0;        // bonus id, or 0
};

/// The pieces of the memory photos, sorted by score. PieceCollectScore is also the id of a piece.
class PuzzlePieceInfoSheet : public KeyedSheet<PuzzlePieceInfoData, &PuzzlePieceInfoData::PieceCollectScore> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/PuzzlePieceInfo";
  static constexpr int AfterLastPiece = std::numeric_limits<int>::max();
  PuzzlePieceInfoSheet() : KeyedSheet(CONFIG_PATH, 180) {}
  void Init() override;

  Shared<const PuzzlePieceInfoData> GetPuzzlePieceInfoData(int PieceCollectScore) const;
  /// Returns the piece with this score, or the first piece if there is none. Returns null only if the sheet is empty.
  Shared<const PuzzlePieceInfoData> GetCurrentPieceInfo(int pieceScore) const;
  /// Returns the score of the piece before the piece with this score. Returns 0 if this is the first piece, or if no
  /// piece has this score. For AfterLastPiece, returns the score of the last piece.
  int GetPreviousPieceInfo(int pieceScore) const;
  /// Returns the score of the piece after the piece with this score. Returns AfterLastPiece if this is the last piece.
  /// If no piece has this score, returns the score of the first piece.
  int GetNextPieceInfo(int pieceScore) const;
  /// Returns the score of the piece that the player is collecting, or AfterLastPiece if all pieces are complete. If
  /// `canRefresh` is false, returns the score of the last complete piece.
  int GetCurrentPieceCollectScore(int totalScore, bool canRefresh) const;
  /// Returns the pieces of this day that are complete at `totalScore`. Ignores the last two parameters.
  std::vector<int> GetUnlockedPieceIndexsByCurrentDay(int totalScore, const std::string& chapter, int day,
                                                      int currentPieceScore, bool hasQuest) const;
  /// Returns the player's progress towards this piece in percent. It can be below 0 or above 100.
  float GetPieceProgressPercent(int totalScore, int pieceScore) const;

 private:
  int IndexOfScore(int score) const;
  int FirstScore() const;
};
