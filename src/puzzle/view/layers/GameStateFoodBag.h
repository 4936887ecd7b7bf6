#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"
#include "services/audio/WwiseAudioManager.h"

class GamePuzzleNode;

/// The view of a bag around a piece. It hangs on the piece's view, and fades with it.
class GameStateFoodBag : public GamePuzzleState {
 public:
  static inline const std::vector<std::string> POP_NAME = {"FX_FoodBag01", "FX_FoodBag02"};  // by the life left

  /// After Reset.
  void Init(PuzzleNodeInstance& node, Ref<Transform> launcher = {});
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void OnDead() override;
  void SetShowImage(int life, const std::string& prefix);
  void PlayPopEffect(int life);
  void SetAlpha();

  Ref<SkeletonImage> Anim;
  Ref<Transform> OwnerTransform;
  std::vector<WwiseAudioManager::EventType> PopSounds;  // of the last hit, of the others

 protected:
  void OnLateFrame() override;

 private:
  void FreePiece();

  Ref<GamePuzzleNode> _ownerNode;
  Ref<PuzzleNodeInstance> _piece;  // that view may show another one by the time the bag is gone
};
