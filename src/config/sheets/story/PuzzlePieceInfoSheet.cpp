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

Shared<const PuzzlePieceInfoData> PuzzlePieceInfoSheet::GetCurrentPieceInfo(int score) const {
  if (auto piece = score != 0 ? GetPuzzlePieceInfoData(score) : nullptr) return piece;
  return DataArray.empty() ? nullptr : DataArray.front();
}

int PuzzlePieceInfoSheet::GetPreviousPieceInfo(int score) const {
  const int place = score == AfterLastPiece ? static_cast<int>(DataArray.size()) : IndexOfScore(score);
  return place > 0 ? DataArray[place - 1]->PieceCollectScore : 0;
}

int PuzzlePieceInfoSheet::GetNextPieceInfo(int score) const {
  const int place = IndexOfScore(score);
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

float PuzzlePieceInfoSheet::GetPieceProgress(int totalScore, int score) const {
  const int previous = GetPreviousPieceInfo(score);
  if (DataArray.empty() || score == previous) return 0;
  return static_cast<float>(totalScore - previous) / static_cast<float>(score - previous) * 100;
}
