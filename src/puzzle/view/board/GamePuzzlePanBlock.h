#pragma once
#include "engine/motion/tweens/Tween.h"
#include "framework/CompBehaviourEx.h"

class PuzzleBlockInstance;
namespace engine {
class Image;
class Material;
class Sprite;
}  // namespace engine

/// A floor tile, and the highlight of its cell. The tile lies on the lower right corner of the cell, and shows which of
/// the four cells around that corner exist.
class GamePuzzlePanBlock : public CompBehaviourEx {
 public:
  void Setup(PuzzleBlockInstance& block);
  void SetupHighlightObject(PuzzleBlockInstance& block);
  void DoHighlight();
  /// Turns the highlight on until DisableHighLight() is called.
  void DoHighLightInExchangeGlove();
  void DisableHighLight();

  Ref<Image> Edge;
  std::vector<Asset<Sprite>> spliceList;  // indexed by SpliceUtility::GetSpriteIndex()
  std::vector<Asset<Material>> UsedMaterials;

 private:
  Tween Light(float seconds, const Curve& curve);

  AUTHORED Ref<SceneObject> _highlightTemplate;
  Ref<Image> _highLight;
};
