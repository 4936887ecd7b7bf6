#include "puzzle/play/levels/GameData.h"

#include "puzzle/model/targets/PuzzleTargetHandler.h"

std::vector<LevelData::LevelTarget> GameData::GetTargets() const {
  std::vector<LevelData::LevelTarget> all;
  for (const GameLevelData& board : Boards)
    for (const SubLevelData& region : board.SubLevelDatas)
      all.insert(all.end(), region.Targets.begin(), region.Targets.end());
  return PuzzleTargetHelper::Combine(all);
}

bool GameData::TrySanitize() {
  if (Boards.empty() || !std::ranges::all_of(Boards, &GameLevelData::CanBeBuilt)) {
    Log::Error("[LevelData] {}: a level needs a board, and a board a region and a record for each cell", Name());
    return false;
  }
  for (GameLevelData& board : Boards) board.Sanitize(Name());
  return true;
}
