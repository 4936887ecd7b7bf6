#pragma once
#include "puzzle/model/layers/IPoppable.h"

namespace engine {
class Image;
class Material;
class SkeletonImage;
class Sprite;
}  // namespace engine

/// Base class of the views of layers. A layer is a cover or blocker on a cell or on a piece.
class GamePuzzleState : public Component {
 public:
  virtual void Reset(int life);
  /// Returns the view to its pool.
  virtual void OnDead();
  /// Shows a hit. `param` is usually the layer's remaining life. The base class does nothing and never calls back.
  virtual void Pop(int param, Callback<void()> popFinish);
  /// Reacts to a tap, a hint or wind. Hits and blasts don't call this function.
  virtual void DoInfluenceAni(const InfluenceParam& influPara);
  virtual void SetSortLayer(int order);
  /// Called when the layer's piece is created above a cell. Hides the layer until DoFadeIn().
  virtual void BeginDrop();
  virtual void DoFadeIn(float duration);
  virtual void PlayCannotSwitchBounceAnimation(PuzzleDir dir);

  Ref<Image> image;  // null on headless views
  Ref<PuzzleState> logicState;
  std::vector<Asset<Material>> UsedMaterials;
};
