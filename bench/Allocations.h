#pragma once
#include <cstdint>

/// How often this thread has asked for memory so far.
int64_t Allocations();
