#pragma once

/// The type of a hit. The values are flags: NodeBasicProp::PopMethod contains all types that can damage a piece.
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
/// True if `set` contains all of `flags`. Always true if `flags` is None.
constexpr bool HasAll(EliminateType set, EliminateType flags) { return (set | flags) == set; }
