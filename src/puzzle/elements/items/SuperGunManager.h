#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/nodes/NodeKey.h"

class GameSuperGun;

/// A super gun that waits for its turn.
struct GunPos {
  GunPos() = default;
  GunPos(Ref<PuzzleBlockInstance> c, NodeType t, bool s);

  Ref<PuzzleBlockInstance> center;
  bool isSuper = false;           // changes a whole line of the board
  NodeType type = NodeType::HV1;  // the kind of piece that the gun creates
};

/// Super guns that change a line of normal pieces to special pieces and pop them, one gun after another. Levels don't
/// contain guns, but scripts can add them.
class SuperGunManager : public Tracked {
 public:
  static constexpr int lineCount = 4;  // number of cells that a gun changes if `isSuper` is false, including its own
  static inline const std::vector<NodeType> triggerTypes{NodeType::HV1, NodeType::H1, NodeType::V1, NodeType::All};
  static inline const std::vector<PuzzleDir> superDirs{PuzzleDir::Up, PuzzleDir::Left};

  ~SuperGunManager() override;

  void SetGunHideWhenInit(PuzzleBlockInstance& block);
  void AddPendingGun(const GunPos& g);
  void ShowGun(PuzzleBlockInstance& block);
  void HideGun(PuzzleBlockInstance& block);
  bool HavePendingGun() const { return !_processingGun.empty(); }

  /// Returns the kind of special piece that a gun creates. Normally, that is `triggerType`. If the list `triggerTypes`
  /// contains this kind, the gun creates rockets at a right angle to its line instead.
  static NodeType GetTargetType(NodeType triggerType, PuzzleDir dir);
  /// Returns the line with the most normal pieces. The gun turns them into special pieces in the order of this list,
  /// and shoots from the last cell.
  static BlockList FindAvailableBlocksToChange(PuzzleBlockInstance& block, bool super, PuzzleDir& selectedDir);
  /// Returns the cells of one line, including the gun's own cell. Sets `validCount` to the number of normal pieces.
  static BlockList TryToFindAvailableBlocksToChange(PuzzleBlockInstance& block, PuzzleDir dir, bool super,
                                                    int& validCount);
  static BlockList FindAvailableBlocksOnDirection(PuzzleDir dir, PuzzleBlockInstance& block, bool super,
                                                  int& validCount);
  static bool IsBlockCanChange(const PuzzleBlockInstance& block);

 private:
  Routine crProcessSuperGun();
  /// Waits until the board is idle, and then fires this gun.
  Routine crWaitForAllIdle(PuzzleBlockInstance* poppingBlock, NodeType otherType, bool super);
  /// Fires the gun `count` times.
  static Routine Volleran(Ref<GameSuperGun> gun, int count);
  static Routine BubbleCreator(BlockList blocks);
  static Routine ReplaceTargets(BlockList blocks, NodeKey targetKey, Ref<GameSuperGun> gun);

  std::vector<GunPos> _processingGun;  // the first gun is active, the others wait
  Table<Ref<PuzzleBlockInstance>, Ref<GameSuperGun>> gunDict;
  std::vector<Ref<PuzzleBlockInstance>> gunInitHideList;
  Running _processing;
};
