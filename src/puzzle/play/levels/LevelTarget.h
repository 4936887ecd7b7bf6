#pragma once
#include "puzzle/elements/GameTargetType.h"

namespace LevelData {

/// What the player must collect: `Count` pieces or layers of one type.
struct LevelTarget {
  LevelTarget Clone() const { return *this; }
  bool operator==(const LevelTarget& other) const = default;

  GameTargetType Type = GameTargetType::None;
  int Count = 0;
};

}  // namespace LevelData
