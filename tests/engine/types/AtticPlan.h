#pragma once
#include "engine/types/Attic.h"

template <>
struct std::hash<Attic::Spot> {
  size_t operator()(const Attic::Spot& spot) const { return spot.Row; }
};

struct AtticPlan {
  Table<int, Table<Attic::Spot, int>> Floors;
};
