#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/nodes/NodeKey.h"

class GameSuperGun;

/// A gun that waits for its turn.
struct GunPos {
  GunPos() = default;
  GunPos(Ref<PuzzleBlockInstance> c, NodeType t, bool s);

  Ref<PuzzleBlockInstance> center;
  bool isSuper = false;           // takes a whole line
  NodeType type = NodeType::HV1;  // what it makes
};

/// Lets guns turn a line of plain pieces into rockets and set them off, one gun after the other. No level has one;
/// scripts may.
class SuperGunManager : public Tracked {
 public:
  static constexpr int lineCount = 4;  // a plain gun's cells, its own among them
  static inline const std::vector<NodeType> triggerTypes{NodeType::HV1, NodeType::H1, NodeType::V1, NodeType::All};
  static inline const std::vector<PuzzleDir> superDirs{PuzzleDir::Up, PuzzleDir::Left};

  ~SuperGunManager() override;

  void SetGunHideWhenInit(PuzzleBlockInstance& block);
  void AddPendingGun(const GunPos& g);
  void ShowGun(PuzzleBlockInstance& block);
  void HideGun(PuzzleBlockInstance& block);
  bool HavePendingGun() const { return !_processingGun.empty(); }

  /// The trigger types become rockets across the gun's line.
  static NodeType GetTargetType(NodeType triggerType, PuzzleDir dir);
  /// The line with the most plain pieces, in the order in which they change. The gun shoots from the last cell.
  static BlockList FindAvailableBlocksToChange(PuzzleBlockInstance& block, bool super, PuzzleDir& selectedDir);
  /// Counts the plain pieces. The line holds the gun's own cell, too.
  static BlockList TryToFindAvailableBlocksToChange(PuzzleBlockInstance& block, PuzzleDir dir, bool super,
                                                    int& validCount);
  static BlockList FindAvailableBlocksOnDirection(PuzzleDir dir, PuzzleBlockInstance& block, bool super,
                                                  int& validCount);
  static bool IsBlockCanChange(const PuzzleBlockInstance& block);

 private:
  Routine crProcessSuperGun();
  Routine crWaitForAllIdle(PuzzleBlockInstance* poppingBlock, NodeType otherType, bool super);
  static Routine Volleran(Ref<GameSuperGun> gun, int count);
  static Routine BubbleCreator(BlockList blocks);
  static Routine ReplaceTargets(BlockList blocks, NodeKey targetKey, Ref<GameSuperGun> gun);

  std::vector<GunPos> _processingGun;  // the first one is at work
  Table<Ref<PuzzleBlockInstance>, Ref<GameSuperGun>> gunDict;
  std::vector<Ref<PuzzleBlockInstance>> gunInitHideList;
  Running _processing;
};
