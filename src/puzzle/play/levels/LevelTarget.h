#pragma once
#include "puzzle/elements/GameTargetType.h"

namespace LevelData {

/// So many of a kind are asked for.
struct LevelTarget {
  LevelTarget Clone() const { return *this; }
  bool operator==(const LevelTarget& other) const = default;

  GameTargetType Type = GameTargetType::None;
  int Count = 0;
};

}  // namespace LevelData
