#pragma once
#include <string>
#include <vector>

#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// Position, rotation and scale of a bone relative to its parent, in pixels and degrees.
struct BonePlace {
  Vector2 at;
  float turn = 0;
  Vector2 scale{1, 1};
};

struct Bone {
  std::string name;
  int parent = -1;  // index of the parent, or -1; parents come before their children
  BonePlace rest;
};

/// A place on a bone that shows one picture at a time.
struct SkeletonSlot {
  std::string name;
  int bone = 0;
  int picture = -1;  // -1: nothing is shown
  Colour colour;
};

/// A sprite and the positions of its corners relative to the bone: lower left, upper left, upper right, lower right.
struct SkeletonPicture {
  Asset<Sprite> sprite;
  std::array<Vector2, 4> corners;
};

/// The sprites for all pictures of the figure. All skins have the same pictures, but may use other sprites for them.
struct SkeletonSkin {
  std::string name;
  std::vector<SkeletonPicture> pictures;
};

/// Animates a bone relative to its rest position: `move` and `turn` are added, and `scale` is multiplied.
struct BoneTrack {
  int bone = 0;
  std::vector<Curve> move, turn, scale;
};

struct PictureKey {
  float time = 0;
  int picture = -1;
};
struct SlotTrack {
  int slot = 0;
  std::vector<Curve> colour;
  std::vector<PictureKey> pictures;
};

/// The draw order of the slots from this time on, from back to front.
struct OrderKey {
  float time = 0;
  std::vector<int> slots;
};

struct SkeletonAnimation {
  std::string name;
  float length = 0;
  std::vector<BoneTrack> bones;
  std::vector<SlotTrack> slots;
  std::vector<OrderKey> order;
};

/// A figure that consists of pictures on bones, with its skins and animations.
class SkeletonData : public Tracked {
 public:
  /// Reads a file such as:
  /// { "atlas": "Pictures/Cat", "mix": 0.15,
  ///   "bones": [{ "name": "body", "at": [0, 20] }, { "name": "head", "parent": "body", "at": [0, 90], "turn": 5 }],
  ///   "pictures": { "head": { "sprite": "CatHead", "joint": [80, 10] }, "eyes": { "sprite": "CatEyes" } },
  ///   "slots": [{ "bone": "head", "picture": "head", "colour": [1, 1, 1, 1] }],      // from back to front
  ///   "skins": [{ "name": "plain" }, { "name": "royal", "sprites": { "head": "CatHeadCrown" } }],
  ///   "animations": { "nod": { "length": 1, "loop": true,
  ///     "bones": { "head": { "turn": [[0, 0], [0.5, 12], [1, 0]] } },                // and "move", "scale"
  ///     "slots": { "eyes": { "picture": [[0, "eyes"], [0.9, "eyesClosed"]] } } } } } // and "colour"
  /// "mix" is the time in seconds in which one animation blends into the next. "joint" is the point of the picture that
  /// lies on the bone, in pixels from the picture's lower left corner; by default it is the centre. A slot without a
  /// name is named after its picture. With "loop", the curves are smooth from the end to the start. ReadCurves() in
  /// Keys.h describes the keys. Throws JsonError.
  static Asset<SkeletonData> Read(std::string name, const Json& json);

  const std::string& Name() const { return _name; }
  float Mix() const { return _mix; }
  const std::vector<Bone>& Bones() const { return _bones; }
  const std::vector<SkeletonSlot>& Slots() const { return _slots; }
  const std::vector<SkeletonSkin>& Skins() const { return _skins; }
  const std::vector<SkeletonAnimation>& Animations() const { return _animations; }
  /// Returns null if there is no animation with exactly this name.
  const SkeletonAnimation* Animation(std::string_view name) const;

 private:
  friend class SkeletonReader;
  std::string _name;
  float _mix = 0;
  std::vector<Bone> _bones;
  std::vector<SkeletonSlot> _slots;
  std::vector<SkeletonSkin> _skins;
  std::vector<SkeletonAnimation> _animations;
};

}  // namespace engine
