#pragma once
#include "puzzle/play/drops/IGenerator.h"
#include "puzzle/play/levels/LevelData.h"

class GroupGenerator;
class PuzzleBlockNodeGenerator;

/// Builds the sources of a generator cell. Each cell has its own, so each keeps its own place in sequences.
class GeneratorCreater {
 public:
  /// A nested set that is missing, or that leads back to one around it, is logged and left out.
  static std::unique_ptr<IGenerator> Create(const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                                            const LevelData::DropSet& dropSet);
  /// The sources of the set join those that the group has.
  static void Add(GroupGenerator& group, const LevelData::DropSetConfig& config, PuzzleBlockNodeGenerator* owner,
                  const LevelData::DropSet& dropSet);
};
