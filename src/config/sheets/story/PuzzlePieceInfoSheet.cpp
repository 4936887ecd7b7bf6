#include "config/sheets/story/PuzzlePieceInfoSheet.h"

void PuzzlePieceInfoSheet::Init() {
  SortStable(DataArray, [](const auto& a, const auto& b) { return a->PieceCollectScore < b->PieceCollectScore; });
}

Shared<const PuzzlePieceInfoData> PuzzlePieceInfoSheet::GetPuzzlePieceInfoData(int PieceCollectScore) const {
  return Find(PieceCollectScore);
}

int PuzzlePieceInfoSheet::IndexOfScore(int score) const {
  auto row = std::ranges::lower_bound(DataArray, score, {}, [](const auto& each) { return each->PieceCollectScore; });
  return row != DataArray.end() && (*row)->PieceCollectScore == score ? static_cast<int>(row - DataArray.begin()) : -1;
}

int PuzzlePieceInfoSheet::FirstScore() const { return DataArray.empty() ? 0 : DataArray.front()->PieceCollectScore; }

Shared<const PuzzlePieceInfoData> PuzzlePieceInfoSheet::GetCurrentPieceInfo(int pieceScore) const {
  if (auto piece = pieceScore != 0 ? GetPuzzlePieceInfoData(pieceScore) : nullptr) return piece;
  return DataArray.empty() ? nullptr : DataArray.front();
}

int PuzzlePieceInfoSheet::GetPreviousPieceInfo(int pieceScore) const {
  const int place = pieceScore == AfterLastPiece ? static_cast<int>(DataArray.size()) : IndexOfScore(pieceScore);
  return place > 0 ? DataArray[place - 1]->PieceCollectScore : 0;
}

int PuzzlePieceInfoSheet::GetNextPieceInfo(int pieceScore) const {
  const int place = IndexOfScore(pieceScore);
  if (place < 0) return FirstScore();
  return place + 1 < std::ssize(DataArray) ? DataArray[place + 1]->PieceCollectScore : AfterLastPiece;
}

int PuzzlePieceInfoSheet::GetCurrentPieceCollectScore(int totalScore, bool canRefresh) const {
  if (totalScore == 0) return FirstScore();
  int previous = 0;
  for (const auto& piece : DataArray) {
    const int score = piece->PieceCollectScore;
    if (totalScore == score) return canRefresh ? GetNextPieceInfo(score) : score;
    if (previous < totalScore && totalScore < score) return canRefresh ? score : previous;
    previous = score;
  }
  return AfterLastPiece;
}

std::vector<int> PuzzlePieceInfoSheet::GetUnlockedPieceIndexsByCurrentDay(int totalScore, const std::string& chapter,
                                                                          int day, int, bool) const {
  std::vector<int> indexes;
  for (const auto& piece : DataArray)
    if (piece->Chapter == chapter && piece->Day == day && piece->PieceCollectScore <= totalScore)
      indexes.push_back(piece->PieceIndex);
  return indexes;
}

float PuzzlePieceInfoSheet::GetPieceProgressPercent(int totalScore, int pieceScore) const {
  const int previous = GetPreviousPieceInfo(pieceScore);
  if (DataArray.empty() || pieceScore == previous) return 0;
  return static_cast<float>(totalScore - previous) / static_cast<float>(pieceScore - previous) * 100;
}
