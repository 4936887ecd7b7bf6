#pragma once
#include "puzzle/model/layers/IPoppable.h"

namespace engine {
class Image;
class Material;
class SkeletonImage;
class Sprite;
}  // namespace engine

/// Base of the views of layers.
class GamePuzzleState : public Component {
 public:
  virtual void Reset(int life);
  /// Back to its pool.
  virtual void OnDead();
  /// The layer was hit; param is mostly the life left. The base does not call back.
  virtual void Pop(int param, Callback<void()> popFinish);
  virtual void DoInfluenceAni(const InfluenceParam& influPara);
  virtual void SetSortLayer(int order);
  virtual void BeginDrop();
  virtual void DoFadeIn(float duration);
  virtual void PlayCannotSwitchBounceAnimation(PuzzleDir dir);

  Ref<Image> image;  // none on a silent view
  Ref<PuzzleState> logicState;
  std::vector<Asset<Material>> UsedMaterials;
};
