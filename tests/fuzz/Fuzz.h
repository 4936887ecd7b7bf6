#pragma once
#include <array>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>

inline std::string_view TextOf(const uint8_t* data, size_t size) { return {reinterpret_cast<const char*>(data), size}; }

/// Ends the program if the condition is false. The fuzzer then stores the input.
inline void Require(bool holds) {
  if (!holds) std::abort();
}

/// Splits the input of a target that reads several texts. They are separated by '~'.
template <size_t Count>
std::array<std::string, Count> SplitParts(std::string_view text) {
  std::array<std::string, Count> parts;
  for (std::string& part : parts) {
    part = text.substr(0, text.find('~'));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
  }
  return parts;
}

/// Returns true if a file with this name, joined to a folder, is inside that folder.
inline bool StaysInside(const std::string& name) {
  return (std::filesystem::path("/folder") / name).lexically_normal().string().starts_with("/folder");
}
