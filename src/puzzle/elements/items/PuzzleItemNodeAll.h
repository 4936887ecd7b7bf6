#pragma once
#include "engine/core/Link.h"
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

class GamePuzzleNodeItemAll;
class LightningBoltEx;

/// The rainbow ball, which removes all pieces of one colour. Its pop groups (PuzzlePopGroupItemAll) choose the cells;
/// this class sends the rays to them.
class PuzzleItemNodeAll : public PuzzleItemNodeInstance {
 public:
  enum class ItemAllState { IDLE, POPING };
  enum class RayState { WAIT_TO_START, RAYING, FADING_TO_TARGET, FINISH };
  /// A ray to one piece. The view updates it.
  struct RayTracing {
    Link<PuzzleNodeInstance> Target;
    Ref<LightningBoltEx> ThunderHead;
    double StartTime = 0;
    double FullyProgressTime = 0;  // time when the ray hits its target
    RayState State = RayState::WAIT_TO_START;
  };

  PuzzleItemNodeAll(const NodeKey& key, PuzzleBlockInstance& block);

  using PuzzleItemNodeInstance::CanPop;
  void BindSceneNode(Ref<GamePuzzleNode> view) override;
  bool IsBlockIdle() const override;
  bool CanDoubleClickPop() const override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  /// Does nothing: PopSelf() starts the pop of a rainbow ball.
  void TriggerItemPop() override;
  /// Updates the view while the rainbow ball is idle.
  void UpdateExtra() override;

  void ChangeToPopingState();
  void StartPrepare(Callback<void()> prepareFinishCB);
  void StartRaying(Callback<void()> prepareFinishCB, const BlockList& blocks);
  /// True if the rainbow ball turns the pieces that it hits into special pieces.
  bool NeedChange() const;
  void SetChangeTo(NodeType type);
  PuzzleNodeInstance* ReplaceTargetWithChangeToItem(PuzzleNodeInstance& target);

 private:
  Routine CallAfterPrepareAnimation(Callback<void()> done);
  Routine AnimateRaysThenPop(Callback<void()> done);
  /// Creates a ray to each piece in `blocks`.
  void DoStopWaitPrepare(const BlockList& blocks);
  /// Updates all rays. Returns true when all of them are finished.
  bool DoRaying();

  ItemAllState _state = ItemAllState::IDLE;
  Ref<GamePuzzleNodeItemAll> _nodeAll;
  std::vector<RayTracing> _rayList;
  NodeType _changingTo = NodeType::None;
};
