#pragma once
#include "engine/core/Always.h"
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockEnumerators.h"
#include "puzzle/model/board/FastRectInt.h"
#include "puzzle/model/gravity/PuzzleBlockDropGenerator.h"
#include "puzzle/model/targets/PuzzleTargetHandler.h"
#include "puzzle/play/levels/GameLevelData.h"

class PuzzleBoard;
class PuzzleNodeInstance;

/// A region of a board. Regions are played one after the other, and each has its own targets.
class PuzzleBoardSubLevel : public Tracked, public IPuzzleTargetHandlerOwner {
 public:
  void Init(const GameLevelData& levelData, const SubLevelData& data);
  void InitBlocks(PuzzleBoard& parent);
  /// Prepares DropGenerator, which limits the collectibles. Creates no generators.
  void InitGenerator();
  void InitTarget();
  /// Sets the targets. For a saved game, these are the targets that were left.
  void LoadTarget(const std::vector<LevelData::LevelTarget>& targets);

  bool ContainsBlock(int x, int y) const;
  bool ContainsBlock(FastVector2Int coord) const;
  /// The cells row by row from the bottom, including holes.
  PROPERTY const std::vector<PuzzleBlockInstance*>& Blocks() const { return _blocks; }
  PuzzleBoardActiveBlockEnumerator GetBlockEnumrator() const;
  /// Returns the centre in cells. For the position of a view, use PuzzleBoard::GetPosition().
  Vector2 GetCenterPosition() const;

  PROPERTY Always<PuzzleTargetHandler> TargetHandler() { return &_target; }
  std::vector<LevelData::LevelTarget> GetTargets();
  bool ResponseFor(const PuzzleBlockInstance& block) const override;

  void OnEnable();
  void OnDisable();

  /// True if this piece can still count for the region's target DropOut, which counts collectibles that leave the
  /// region. Each piece counts only once, even if it leaves several times.
  bool CanAddDropOut(PuzzleNodeInstance* node);
  /// Records that this piece has been counted for the target DropOut.
  void AddDropOut(PuzzleNodeInstance* node);

  FastRectInt Rect;
  PuzzleBlockDropGenerator DropGenerator;
  /// True if row yMin has only holes. Despite the name, this is the bottom row on the screen.
  bool isTopRowInvalid = true;
  /// True if row yMax - 1 has only holes. Despite the name, this is the top row on the screen.
  bool isBottomRowInvalid = true;

 private:
  Ref<const SubLevelData> _data;
  Link<PuzzleBoard> _parent;
  std::vector<PuzzleBlockInstance*> _blocks;
  PuzzleTargetHandler _target;
  std::vector<PuzzleNodeInstance*> _dropOuts;
};
