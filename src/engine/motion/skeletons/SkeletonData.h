#pragma once
#include <string>
#include <vector>

#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// Where a bone stands on its parent, in pixels and degrees.
struct BonePlace {
  Vector2 at;
  float turn = 0;
  Vector2 scale{1, 1};
};

struct Bone {
  std::string name;
  int parent = -1;  // stands before its children
  BonePlace rest;
};

/// Shows one picture at a time, on a bone.
struct SkeletonSlot {
  std::string name;
  int bone = 0;
  int picture = -1;  // none: nothing is shown
  Colour colour;
};

/// A sprite with its corners as the bone sees them: lower left, upper left, upper right, lower right.
struct SkeletonPicture {
  Asset<Sprite> sprite;
  std::array<Vector2, 4> corners;
};

/// The same pictures for every skin, with other sprites.
struct SkeletonSkin {
  std::string name;
  std::vector<SkeletonPicture> pictures;
};

/// How a bone departs from its rest: it is moved and turned by these, and scaled by these factors.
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

/// The slots from back to front.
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

/// A figure of pictures on bones, with its skins and animations.
class SkeletonData : public Tracked {
 public:
  /// { "atlas": "Pictures/Cat", "mix": 0.15,
  ///   "bones": [{ "name": "body", "at": [0, 20] }, { "name": "head", "parent": "body", "at": [0, 90], "turn": 5 }],
  ///   "pictures": { "head": { "sprite": "CatHead", "joint": [80, 10] }, "eyes": { "sprite": "CatEyes" } },
  ///   "slots": [{ "bone": "head", "picture": "head", "colour": [1, 1, 1, 1] }],      // from back to front
  ///   "skins": [{ "name": "plain" }, { "name": "royal", "sprites": { "head": "CatHeadCrown" } }],
  ///   "animations": { "nod": { "length": 1, "loop": true,
  ///     "bones": { "head": { "turn": [[0, 0], [0.5, 12], [1, 0]] } },                // and "move", "scale"
  ///     "slots": { "eyes": { "picture": [[0, "eyes"], [0.9, "eyesClosed"]] } } } } } // and "colour"
  /// The joint is the picture's point on the bone, in pixels from its lower left corner; without one, its middle. Slots
  /// are called like their first picture. Keys are told in Keys.h; "loop" says that the end meets the beginning, `mix`
  /// how many seconds an animation takes over from the one before. Throws JsonError.
  static Asset<SkeletonData> Read(std::string name, const Json& json);

  const std::string& Name() const { return _name; }
  float Mix() const { return _mix; }
  const std::vector<Bone>& Bones() const { return _bones; }
  const std::vector<SkeletonSlot>& Slots() const { return _slots; }
  const std::vector<SkeletonSkin>& Skins() const { return _skins; }
  const std::vector<SkeletonAnimation>& Animations() const { return _animations; }
  /// None when there is none of exactly this name.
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
