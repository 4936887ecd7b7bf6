#pragma once

/// Which cells around a trigger a special piece or a power reaches.
enum class PopPattern {
  None = -1,
  LineUp,
  LineDown,
  LineLeft,
  LineRight,
  Cross,
  Area,
  NodeColor,
  All,
  PresetGroupID,
  Count
};

constexpr bool IsLine(PopPattern pattern) { return pattern >= PopPattern::LineUp && pattern <= PopPattern::LineRight; }
