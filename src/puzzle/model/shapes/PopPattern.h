#pragma once

/// The cells around a trigger that a special piece or a power hits.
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
