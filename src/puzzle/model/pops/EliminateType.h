#pragma once

/// What caused a hit. The rules of a kind of piece name sets of them.
enum class EliminateType { None = 0, PlayerClick = 1, SelfPop = 2, Item = 4, Power = 8, FinalPop = 16, SilencePop = 32 };

/// Every set holds None.
constexpr bool Holds(EliminateType set, EliminateType flags) {
  return (static_cast<int>(set) & static_cast<int>(flags)) == static_cast<int>(flags);
}
