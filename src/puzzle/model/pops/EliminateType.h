#pragma once

/// What deals a hit. A set of these says what may hit a kind of piece.
enum class EliminateType {
  None = 0,
  PlayerClick = 1,
  SelfPop = 2,
  Item = 4,
  Power = 8,
  FinalPop = 16,
  SilencePop = 32
};

constexpr EliminateType operator|(EliminateType a, EliminateType b) {
  return static_cast<EliminateType>(static_cast<int>(a) | static_cast<int>(b));
}
/// None is contained in every set.
constexpr bool HasAll(EliminateType set, EliminateType flags) { return (set | flags) == set; }
