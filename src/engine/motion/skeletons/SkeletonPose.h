#pragma once
#include "engine/draw/DrawList.h"
#include "engine/motion/skeletons/SkeletonData.h"

namespace engine {

/// The first and the last slot of a range, as indexes in the draw order from back to front.
struct SlotRange {
  int first = 0;
  int last = std::numeric_limits<int>::max();
};

/// The pose of a figure at one moment, and the triangles that show it.
class SkeletonPose {
 public:
  /// Sets the rest pose and the first skin.
  void SetRestPose(const SkeletonData& data);
  void SetSkin(const SkeletonSkin& skin);
  /// Stores the current pose, from which the next animation is blended.
  void StoreBlendStart() { _blendStart = _bones; }
  /// Sets the pose of an animation at this time. `share` is 0 for the stored pose, 1 for the animation, or between them
  /// for a mix.
  void Set(const SkeletonAnimation& animation, float time, float share = 1);
  /// `unit` is the size of one pixel of a picture, in local coordinates.
  void DrawTo(DrawList& list, Paint paint, float unit, const Matrix& toWorld, const Colour& tint, SlotRange slots);

 private:
  /// The position and the axes of a bone, relative to the figure.
  struct BoneFrame {
    Vector2 x{1, 0};
    Vector2 y{0, 1};
    Vector2 at;
    Vector2 Direction(Vector2 d) const { return x * d.x + y * d.y; }
    Vector2 Point(Vector2 p) const { return Direction(p) + at; }
  };
  struct SlotPose {
    int picture = -1;
    Colour colour;
  };
  /// Quads that follow each other and have the same texture.
  struct Part {
    const Texture* texture;
    size_t first;
    size_t count;
  };
  void ResetToRestPose();
  void BlendFromStart(float share);
  void BuildQuads();
  void AddQuad(const SkeletonPicture& picture, const BoneFrame& bone, const Colour& colour);

  const SkeletonData* _data = nullptr;
  const SkeletonSkin* _skin = nullptr;
  std::vector<BonePlace> _bones;
  std::vector<BonePlace> _blendStart;
  std::vector<BoneFrame> _frames;
  std::vector<SlotPose> _slots;
  std::vector<int> _order;
  bool _stale = true;
  std::vector<Vertex> _corners;
  std::vector<Part> _parts;
  /// For each slot in the draw order, the index of its first corner. The last element is the number of corners.
  std::vector<size_t> _firstCorners;
};

}  // namespace engine
