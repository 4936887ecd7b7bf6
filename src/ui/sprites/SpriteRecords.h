#pragma once
#include "engine/core/DataAsset.h"
#include "engine/draw/materials/Material.h"
#include "engine/draw/pictures/Sprite.h"

/// Sprites of one texture, with their positions in the world. `spriteArray` and `colorArray` list the different sprites
/// and colours. The other arrays have one entry for each sprite that is drawn: spriteIndexArray and colorIndexArray
/// contain its indexes in these two lists.
struct SpriteCombineInfo {
  std::vector<Asset<Sprite>> spriteArray;
  std::vector<int> spriteIndexArray;
  std::vector<Colour> colorArray;
  std::vector<int> colorIndexArray;
  std::vector<Vector3> positionArray;
  std::vector<Vector3> scaleArray;
  std::vector<Quaternion> rotationArray;
  Asset<Material> material;
  int sortingOrder = 0;
};

/// Sprites at several local positions, one at each position. The other arrays contain the scale, colour and so on of
/// each sprite. If an array's needCopyAll flag is false, its first entry is used for all sprites.
struct SpriteRepeatInfo {
  Asset<Material> material;
  std::vector<Vector3> localPositionArray;
  std::vector<Vector3> localScaleArray;
  std::vector<Vector3> localEulerAnglesArray;
  std::vector<int> flipArray;  // 2: mirrored in x; 1: mirrored in y
  std::vector<Asset<Sprite>> spriteArray;
  std::vector<int> spriteIndexArray;
  std::vector<Colour> colorArray;
  std::vector<std::string> guidArray;  // id of the facility that the sprite belongs to; empty if there is none
  std::vector<int> configIndexArray;
  std::vector<bool> inOtherFacilityArray;
  std::vector<bool> enableArray;
  std::vector<bool> activeArray;
  std::vector<int> orderArray;
  bool needCopyAllScale = false;
  bool needCopyAllRotation = false;
  bool needCopyAllFlip = false;
  bool needCopyAllSprite = false;
  bool needCopyAllColor = false;
  bool needCopyAllEnable = false;
  bool needCopyAllActive = false;
  bool needCopyAllOrder = false;
};

// ---- Sprites inside a text.

struct SpriteInfor {
  int Id = 0;
  std::string Name;
  Vector2 Pivot;
  engine::Rect Rect;
  Asset<engine::Sprite> Sprite;
  std::string Tag;
  std::vector<Vector2> Uv;
};

struct SpriteInforGroup {
  std::string Tag;
  std::vector<SpriteInfor> ListSpriteInfor;
  float Width = 1;
  float Size = 24;
};

class SpriteAsset : public DataAsset {
 public:
  int Id = 0;
  bool IsStatic = false;
  Asset<Texture> TexSource;
  std::vector<SpriteInforGroup> ListSpriteGroup;
};

/// A sprite at its position in the text.
struct SpriteTagInfo {
  int Id = 0;
  std::string Tag;
  Vector2 Size;
  std::vector<Vector3> Pos;
  std::vector<Vector2> Uv;
};
