#pragma once
#include <cstdint>
#include <cstdlib>
#include <span>
#include <string_view>

inline std::string_view TextOf(const uint8_t* data, size_t size) { return {reinterpret_cast<const char*>(data), size}; }

/// Ends the program, so that the fuzzer keeps the input.
inline void Require(bool holds) {
  if (!holds) std::abort();
}
