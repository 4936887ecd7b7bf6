#pragma once
#include "engine/draw/DrawList.h"
#include "engine/motion/skeletons/SkeletonData.h"

namespace engine {

/// Places in the order of a figure's slots, from back to front.
struct SlotRange {
  int first = 0;
  int last = std::numeric_limits<int>::max();
};

/// How a figure stands at a moment, and the triangles that show it.
class SkeletonPose {
 public:
  /// At rest, in the first skin.
  void Start(const SkeletonData& data);
  void SetSkin(const SkeletonSkin& skin);
  /// The next animation takes over from the way it stands now.
  void Hold() { _held = _bones; }
  /// `share`: how much of it the animation has taken over.
  void Set(const SkeletonAnimation& animation, float time, float share = 1);
  /// Each of its pixels is as large as `unit`.
  void DrawTo(DrawList& list, Paint paint, float unit, const Matrix& toWorld, const Colour& tint, SlotRange slots);

 private:
  /// A bone's place in the figure: where its axes and its origin lie.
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
  /// Neighbours with one texture.
  struct Part {
    const Texture* texture;
    size_t first;
    size_t count;
  };
  void Rest();
  void Mix(float share);
  void Build();
  void AddQuad(const SkeletonPicture& picture, const BoneFrame& bone, const Colour& colour);

  const SkeletonData* _data = nullptr;
  const SkeletonSkin* _skin = nullptr;
  std::vector<BonePlace> _bones;
  std::vector<BonePlace> _held;
  std::vector<BoneFrame> _frames;
  std::vector<SlotPose> _slots;
  std::vector<int> _order;
  bool _stale = true;
  std::vector<Vertex> _corners;
  std::vector<Part> _parts;
  std::vector<size_t> _starts;  // the first corner of each place in the order, then the end
};

}  // namespace engine
