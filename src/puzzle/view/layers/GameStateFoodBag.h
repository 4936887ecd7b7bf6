#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"
#include "services/audio/WwiseAudioManager.h"

class GamePuzzleNode;

/// The view of a bag around a piece. It is a child of the piece's view, and fades together with it.
class GameStateFoodBag : public GamePuzzleState {
 public:
  /// Index 0 is for the last hit, index 1 for earlier hits.
  static inline const std::vector<std::string> POP_NAME = {"FX_FoodBag01", "FX_FoodBag02"};

  /// Attaches the bag to the view of the piece at once: `launcher` has no effect. Call Reset() first.
  void Init(PuzzleNodeInstance& node, Ref<Transform> launcher = {});
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void OnDead() override;
  void SetShowImage(int life, const std::string& prefix);
  void PlayPopEffect(int life);
  /// Gives the bag the same alpha as the piece in it.
  void SetAlpha();

  Ref<SkeletonImage> Anim;
  Ref<Transform> OwnerTransform;
  /// Index 0 is for the last hit, index 1 for earlier hits.
  std::vector<WwiseAudioManager::EventType> PopSounds;

 protected:
  void OnLateFrame() override;

 private:
  void FreePieceAndRemoveBag();

  Ref<GamePuzzleNode> _ownerNode;
  /// The piece in the bag. When the bag is gone, `_ownerNode` may already show another piece.
  Ref<PuzzleNodeInstance> _piece;
};
