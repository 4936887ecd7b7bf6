#pragma once

/// The pattern of cells that a special piece or a power hits, for example a line or an area.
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
