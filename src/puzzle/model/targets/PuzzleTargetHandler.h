#pragma once
#include "engine/core/Link.h"
#include "puzzle/play/levels/LevelTarget.h"

class PuzzleBlockInstance;

class IPuzzleTargetHandlerOwner {
 public:
  virtual ~IPuzzleTargetHandlerOwner() = default;
  /// True if events in this cell count for the targets of this owner (a level, a board or a region).
  virtual bool ResponseFor(const PuzzleBlockInstance& block) const = 0;
};

/// Counts the targets of a level, a board or a region. The handlers form a tree: the level contains its boards, and a
/// board contains its regions. Each handler also passes a count on to the child that is being played.
class PuzzleTargetHandler : public Tracked {
 public:
  void Init(const std::vector<LevelData::LevelTarget>& targets, IPuzzleTargetHandlerOwner& owner);
  void AddSubTargetHandler(PuzzleTargetHandler& subHandler);

  /// Returns the targets of this handler and all its children with the remaining counts, one entry per type.
  std::vector<LevelData::LevelTarget> GetTargets() const;
  /// Returns how many pieces or layers of this type are still needed, in this handler and all its children.
  int GetTargetCounter(GameTargetType type) const;
  /// Returns how many pieces or layers of this type are still needed. Ignores boards and regions that are not being
  /// played now.
  int GetRemainingTargetCount(GameTargetType type) const;
  /// Returns the position of this type among the targets that have an icon, or -1.
  int GetTargetIndex(GameTargetType type);
  bool ResponseFor(const PuzzleBlockInstance& block) const;
  /// True if the targets will be complete when all pieces and layers that are flying to them have arrived.
  bool IsTargetsWillComplete() const;
  bool IsTargetsComplete() const;
  bool ContainsDropOut() const;

  /// Call this when a piece or layer (`trigger`) starts to fly to its target.
  void AddPendingTargetCount(GameTargetType type, const Tracked* trigger);
  /// Call this when the piece or layer (`trigger`) has arrived at its target.
  void PushPendingTargetCount(GameTargetType type, const Tracked* trigger);
  /// Reduces the remaining count by `count`. A negative value increases it.
  void AddTargetCount(GameTargetType type, int count);
  /// Doesn't change the cell: reduces the remaining count of its region's target by `changeScore`.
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
  /// Adds up the counts of equal types. The types stay in the order in which they first occur.
  static std::vector<LevelData::LevelTarget> Combine(const std::vector<LevelData::LevelTarget>& targets);
  /// Returns the targets that are not complete yet.
  static std::vector<LevelData::LevelTarget> Compress(const std::vector<LevelData::LevelTarget>& targets);
};
