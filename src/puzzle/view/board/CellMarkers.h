#pragma once
#include "framework/CompBehaviourEx.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/nodes/NodeInitProp.h"

class PuzzleBlockInstance;
namespace engine {
class Animator;
class Image;
class Material;
class ParticleSystem;
}  // namespace engine

/// Marks a cell through which collectibles leave the board.
class GameBlockDropCollect : public Component {
 public:
  void Init(PuzzleBlockInstance& block);

 private:
  // Exactly one of these effects is shown: the one for the side from which pieces enter the cell.
  AUTHORED Ref<SceneObject> _effectForUp;
  AUTHORED Ref<SceneObject> _effectForDown;
  AUTHORED Ref<SceneObject> _effectForLeft;
  AUTHORED Ref<SceneObject> _effectForRight;
};

/// The box of a generator cell. Shows one or two of the pieces that the cell generates.
class GameBlockGenerator : public Component {
 public:
  void Init(PuzzleBlockInstance& block);
  static void SetImage(const NodeInitProp& prop, Ref<Image> image);
  void OnNodeDropping();

  Ref<Transform> RotateGroup;
  Ref<Animator> BoxAnim;
  Ref<SceneObject> OneItemGroup;
  Ref<SceneObject> TwoItemGroup;
  Ref<Image> OneItem;
  std::vector<Ref<Image>> TwoItems;  // three images that scroll in a loop; the third repeats the first
  std::vector<Asset<Material>> UsedMaterials;
};

/// Dims a cell while another region of the board is played. At the start of a level, while all regions are shown one
/// after another, no cell is dimmed.
class GameBlockVeil : public Component {
 public:
  Ref<PuzzleBlockInstance> Block;

 protected:
  void OnFrame() override;

 private:
  AUTHORED Ref<Image> _shade;
};

/// The view of a teleport's entry or exit.
class GamePuzzleTelepotBlock : public CompBehaviourEx {
 public:
  void Setup(bool isIn, PuzzleDir dir);
  static void Rotate(Ref<SceneObject> effect, PuzzleDir dir);
  void PlayTeleportingFX(bool isIn);

  Ref<SceneObject> FXIn;
  Ref<SceneObject> FXOut;
  Ref<ParticleSystem> FXComing;
  Ref<ParticleSystem> FXOuting;
};
