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

/// A region of a board. Regions are played one after the other, each for targets of its own.
class PuzzleBoardSubLevel : public Tracked, public IPuzzleTargetHandlerOwner {
 public:
  void Init(const GameLevelData& levelData, const SubLevelData& data);
  void InitBlocks(PuzzleBoard& parent);
  void InitGenerator();
  void InitTarget();
  /// With what a saved game had left.
  void LoadTarget(const std::vector<LevelData::LevelTarget>& targets);

  bool ContainsBlock(int x, int y) const;
  bool ContainsBlock(FastVector2Int coord) const;
  /// Row by row from the bottom, holes included.
  PROPERTY const std::vector<PuzzleBlockInstance*>& Blocks() const { return _blocks; }
  PuzzleBoardActiveBlockEnumerator GetBlockEnumrator() const;
  Vector2 GetCenterPosition() const;

  PROPERTY Always<PuzzleTargetHandler> TargetHandler() { return &_target; }
  std::vector<LevelData::LevelTarget> GetTargets();
  bool ResponseFor(const PuzzleBlockInstance& block) const override;

  void OnEnable();
  void OnDisable();

  /// A piece counts once for leaving the region, however often it comes back.
  bool CanAddDropOut(PuzzleNodeInstance* node);
  void AddDropOut(PuzzleNodeInstance* node);

  FastRectInt Rect;
  PuzzleBlockDropGenerator DropGenerator;
  bool isTopRowInvalid = true;     // row yMin has only holes: on the screen it is the lowest
  bool isBottomRowInvalid = true;  // the same of the last row

 private:
  Ref<const SubLevelData> _data;
  Link<PuzzleBoard> _parent;
  std::vector<PuzzleBlockInstance*> _blocks;
  PuzzleTargetHandler _target;
  std::vector<PuzzleNodeInstance*> _dropOuts;
};
