#pragma once
#include "engine/core/Link.h"
#include "puzzle/play/levels/LevelTarget.h"

class PuzzleBlockInstance;

class IPuzzleTargetHandlerOwner {
 public:
  virtual ~IPuzzleTargetHandlerOwner() = default;
  /// Whether its targets count what happens in that cell.
  virtual bool ResponseFor(const PuzzleBlockInstance& block) const = 0;
};

/// The targets of a level, of a board or of a region, as a tree. A count goes to the active child and to itself.
class PuzzleTargetHandler : public Tracked {
 public:
  void Init(const std::vector<LevelData::LevelTarget>& targets, IPuzzleTargetHandlerOwner& owner);
  void AddSubTargetHandler(PuzzleTargetHandler& subHandler);

  /// What is left of its own and of all below it, one entry a type.
  std::vector<LevelData::LevelTarget> GetTargets() const;
  int GetTargetCounter(GameTargetType type) const;
  /// The same without the boards and regions that are not played now.
  int GetCurrentTargetCounter(GameTargetType type) const;
  /// Among the targets that have an icon; -1 when absent.
  int GetTargetIndex(GameTargetType type);
  bool ResponseFor(const PuzzleBlockInstance& block) const;
  /// Once everything pending has arrived.
  bool IsTargetsWillComplete() const;
  bool IsTargetsComplete() const;
  bool ContainsDropOut() const;

  /// A piece or layer is on its way to the target.
  void AddPendingTargetCount(GameTargetType type, const Tracked* trigger);
  /// It has arrived.
  void PushPendingTargetCount(GameTargetType type, const Tracked* trigger);
  /// So many are done; a negative count asks for more.
  void AddTargetCount(GameTargetType type, int count);
  bool ChangeBlockStatusForTarget(GameTargetType type, const PuzzleBlockInstance& block, int changeScore);

  int ActiveSubHandler = 0;

 private:
  PuzzleTargetHandler* SubHandlerFor(GameTargetType type) const;
  bool IsWaitingFor(GameTargetType type, const Tracked* trigger) const;

  std::vector<LevelData::LevelTarget> _targets;
  std::vector<PuzzleTargetHandler*> _subTargetHandlers;
  Table<GameTargetType, std::vector<const Tracked*>> _pendingTargets;
  std::vector<GameTargetType> _allTargetTypes;
  Link<IPuzzleTargetHandlerOwner> _owner;
};

class PuzzleTargetHelper {
 public:
  /// One entry a type, in order of first appearance, with the sum of the counts.
  static std::vector<LevelData::LevelTarget> Combine(const std::vector<LevelData::LevelTarget>& targets);
  /// Those that are still open.
  static std::vector<LevelData::LevelTarget> Compress(const std::vector<LevelData::LevelTarget>& targets);
};
