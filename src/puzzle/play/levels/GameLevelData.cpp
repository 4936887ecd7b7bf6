#include "puzzle/play/levels/GameLevelData.h"

#include "engine/files/text/Text.h"

using LevelData::BlockData;
using LevelData::TeleportType;

namespace {

/// Removes those parts of a board's data that would break the level.
class InvalidDataRemover {
 public:
  InvalidDataRemover(GameLevelData& board, const std::string& levelName) : _board(board), _levelName(levelName) {}

  void RemoveInvalidColours() {
    for (BlockData& cell : _board.PuzzleBlocks)
      if (HasInvalidColour(cell.InitProp)) cell.InitProp.Value = NodeValue::None;
    std::erase_if(_board.InitSet.List, [&](const auto& entry) { return HasInvalidColour(entry.Prop); });
    for (auto& set : _board.DropSet.Drops) {
      std::erase_if(set.DropList, [&](const auto& entry) {
        return HasInvalidColour(entry.ProbilityData.Prop) || HasInvalidColour(entry.DropCollectConfig.Prop);
      });
    }
  }

  /// Clips the regions to the board, and removes their duplicate targets.
  void RemoveInvalidRegionData() {
    float width = _board.Width, height = _board.Height;
    for (SubLevelData& region : _board.SubLevelDatas) {
      Rect& rect = region.Rect;
      auto [left, right] = Within(rect.x, rect.Right(), width);
      auto [bottom, top] = Within(rect.y, rect.Top(), height);
      if (Rect inside{left, bottom, right - left, top - bottom}; inside != rect) {
        LogRemoved("the part of a region that lies beyond the board");
        rect = inside;
      }
      RemoveDuplicateTargets(region.Targets);
    }
  }

  /// Removes duplicate entries of a teleport, and exits without an entry.
  void RemoveInvalidTeleports() {
    std::vector<int> entries;
    for (BlockData& cell : _board.PuzzleBlocks) {
      int id = TeleportIdOf(cell, TeleportType::In, cell.TeleportInGroup);
      if (id == -1) continue;
      if (std::ranges::count(entries, id)) {
        LogRemoved(Format("a second entry of the teleport {0}", id));
        RemoveTeleportEnd(cell, TeleportType::In, cell.TeleportInGroup);
      }
      entries.push_back(id);
    }
    for (BlockData& cell : _board.PuzzleBlocks) {
      int id = TeleportIdOf(cell, TeleportType::Out, cell.TeleportOutGroup);
      bool isExit = id != -1 || cell.TeleType == TeleportType::Out;
      if (!isExit || std::ranges::count(entries, id)) continue;
      LogRemoved(Format("an exit of the teleport {0}, which has no entry", id));
      RemoveTeleportEnd(cell, TeleportType::Out, cell.TeleportOutGroup);
    }
  }

 private:
  static std::pair<float, float> Within(float from, float to, float size) {
    if (std::isnan(from) || std::isnan(to)) return {0, 0};
    return {std::clamp(std::min(from, to), 0.f, size), std::clamp(std::max(from, to), 0.f, size)};
  }

  static int TeleportIdOf(const BlockData& cell, TeleportType end, int group) {
    return group == -1 && cell.TeleType == end ? cell.TeleGroup : group;
  }

  static void RemoveTeleportEnd(BlockData& cell, TeleportType end, int& group) {
    group = -1;
    if (cell.TeleType == end) cell.TeleType = TeleportType::None;
  }

  bool HasInvalidColour(const NodeInitProp& prop) {
    bool strange = prop.Value < NodeValue::None || prop.Value >= NodeValue::Count;
    if (strange) LogRemoved(Format("the colour {0}", static_cast<int>(prop.Value)));
    return strange;
  }

  void RemoveDuplicateTargets(std::vector<LevelData::LevelTarget>& targets) {
    std::vector<LevelData::LevelTarget> once;
    for (const auto& target : targets) {
      if (std::ranges::count(once, target.Type, &LevelData::LevelTarget::Type))
        LogRemoved("a region's second target " + ToText(target.Type));
      else
        once.push_back(target);
    }
    targets = std::move(once);
  }

  void LogRemoved(const std::string& what) { Log::Error("[LevelData] {}: left out {}", _levelName, what); }

  GameLevelData& _board;
  const std::string& _levelName;
};

}  // namespace

GameLevelData::GameLevelData() {
  ResizeBlocks();
  ResetSubLevel();
  InitSet.Reset();
}

BlockData* GameLevelData::GetBlock(int x, int y) {
  int index = CoordToIndex(x, y);
  return index >= 0 && index < std::ssize(PuzzleBlocks) ? &PuzzleBlocks[index] : nullptr;
}

int GameLevelData::CoordToIndex(int x, int y) const { return x + y * Width; }

void GameLevelData::ResizeBlocks() {
  PuzzleBlocks.resize(std::max(Width * Height, 0));
  SetEdgeBlocks(false);
}

void GameLevelData::ResetSubLevel() {
  if (SubLevelDatas.size() != 1) SubLevelDatas = {SubLevelData()};
  SubLevelDatas[0].Rect = {0, 0, static_cast<float>(Width), static_cast<float>(Height)};
}

void GameLevelData::SetEdgeBlocks(bool isValid) {
  for (int y = 0; y < Height; ++y) {
    for (int x = 0; x < Width; ++x) {
      bool onEdge = x == 0 || y == 0 || x == Width - 1 || y == Height - 1;
      if (BlockData* cell = GetBlock(x, y); cell && onEdge) cell->InvalidBlock = !isValid;
    }
  }
}

bool GameLevelData::CanBeBuilt() const {
  return Width > 0 && Height > 0 && std::ssize(PuzzleBlocks) == int64_t{Width} * Height && !SubLevelDatas.empty();
}

void GameLevelData::Sanitize(const std::string& levelName) {
  InvalidDataRemover misfits(*this, levelName);
  misfits.RemoveInvalidColours();
  misfits.RemoveInvalidRegionData();
  misfits.RemoveInvalidTeleports();
}
