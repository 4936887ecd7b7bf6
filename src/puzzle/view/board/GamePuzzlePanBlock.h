#pragma once
#include "engine/motion/tweens/Tween.h"
#include "framework/CompBehaviourEx.h"

class PuzzleBlockInstance;
namespace engine {
class Image;
class Material;
class Sprite;
}  // namespace engine

/// The floor at a cell's lower right corner, and the light that flashes on the cell.
class GamePuzzlePanBlock : public CompBehaviourEx {
 public:
  void Setup(PuzzleBlockInstance& block);
  void SetupHighlightObject(PuzzleBlockInstance& block);
  void DoHighlight();
  /// Stays on until it is disabled.
  void DoHighLightInExchangeGlove();
  void DisableHighLight();

  Ref<Image> Edge;
  std::vector<Asset<Sprite>> spliceList;  // as SpliceUtility numbers them
  std::vector<Asset<Material>> UsedMaterials;

 private:
  Tween Light(float seconds, const Curve& curve);

  AUTHORED Ref<SceneObject> _highlightTemplate;
  Ref<Image> _highLight;
};
