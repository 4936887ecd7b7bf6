#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

/// What a thing asks for, by axis: 0 across, 1 down. -1: no opinion; the highest priority with an opinion wins.
class LayoutSize {
 public:
  virtual ~LayoutSize() = default;
  virtual void ComputeHorizontal() {}
  virtual void ComputeVertical() {}
  virtual float Least(int axis) const = 0;
  virtual float Preferred(int axis) const = 0;
  virtual int Priority() const = 0;
};

/// Places others.
class LayoutRule {
 public:
  virtual ~LayoutRule() = default;
  virtual void SetHorizontal() = 0;
  virtual void SetVertical() = 0;
};

enum class LayoutStage : uint8_t { BeforeLayout, Layout, AfterLayout, BeforeDrawing };
/// Something that takes part in the layout pass each time it has joined.
class CanvasStep {
 public:
  virtual ~CanvasStep() = default;
  virtual void Rebuild(LayoutStage stage) = 0;
};

/// The pass after the late steps, or at once: sizes across (children first), places across (parents first), then down.
struct layout {
  static void Mark(Ref<Rectangle> rectangle);
  static void Now(Ref<Rectangle> rectangle);
  static void NowAll();
  static bool Running();
  static void Join(CanvasStep& step);
  static void Leave(CanvasStep& step);
  static float LeastSize(Ref<Rectangle> rectangle, int axis);
  static float PreferredSize(Ref<Rectangle> rectangle, int axis);
  /// Passes over marked rectangles, for benchmarks.
  static int Passes();
};

}  // namespace engine
