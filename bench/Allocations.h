#pragma once
#include <cstdint>

/// How often this program has asked for memory so far.
int64_t Allocations();
