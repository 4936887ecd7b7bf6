#pragma once
#include "puzzle/play/drops/IGenerator.h"
#include "puzzle/play/levels/LevelData.h"

class GroupGenerator;
class PuzzleBlockNodeGenerator;

/// Creates the generators of a cell from a drop set. Cells don't share them, because each sequence remembers its own
/// position.
class GeneratorCreater {
 public:
  /// Creates a generator from a drop set. Logs and skips nested drop sets that don't exist or that contain themselves.
  static std::unique_ptr<IGenerator> Create(const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                                            const LevelData::DropSet& dropSet);
  /// Adds the generators of a drop set to an existing group.
  static void Add(GroupGenerator& group, const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                  const LevelData::DropSet& dropSet);
};
