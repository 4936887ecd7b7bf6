#pragma once
#include <cstdint>

/// Returns the number of allocations that this thread has made so far.
int64_t Allocations();
