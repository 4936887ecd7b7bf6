#pragma once
#include <array>
#include <span>

#include "engine/core/Maths.h"

namespace engine {

Rect UnionOf(const Rect& a, const Rect& b);

/// The changed parts of the screen (dirty rectangles), in whole pixels. Each part is drawn separately, so parts that
/// are close to each other are merged.
class DirtyRectangles {
 public:
  void Add(const Rect& part);
  void Add(const DirtyRectangles& others);
  void AddWholeScreen();
  bool CoversScreen() const;
  void Clear() { _count = 0; }
  std::span<const Rect> Parts() const { return std::span(_parts).first(_count); }

 private:
  std::array<Rect, 8> _parts;
  size_t _count = 0;
};

}  // namespace engine
