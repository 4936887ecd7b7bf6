#pragma once
#include "puzzle/play/drops/IGenerator.h"
#include "puzzle/play/levels/LevelData.h"

class GroupGenerator;
class PuzzleBlockNodeGenerator;

/// Creates the generators of a cell from a drop set (a list of pieces in the level data). Each cell needs its own
/// generators, because a generator can remember its position in a sequence.
class GeneratorCreater {
 public:
  /// Creates a generator from a drop set (a list of pieces, which can contain other drop sets). Logs and skips nested
  /// drop sets that don't exist or that contain themselves.
  static std::unique_ptr<IGenerator> Create(const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                                            const LevelData::DropSet& dropSet);
  /// Adds the generators of a drop set (a list of pieces in the level data) to an existing group.
  static void Add(GroupGenerator& group, const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                  const LevelData::DropSet& dropSet);
};
