#pragma once
#include <array>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>

inline std::string_view TextOf(const uint8_t* data, size_t size) { return {reinterpret_cast<const char*>(data), size}; }

/// Ends the program, so that the fuzzer keeps the input.
inline void Require(bool holds) {
  if (!holds) std::abort();
}

/// For a target that reads several files: the texts between the first '~'s.
template <size_t Count>
std::array<std::string, Count> Parted(std::string_view text) {
  std::array<std::string, Count> parts;
  for (std::string& part : parts) {
    part = text.substr(0, text.find('~'));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
  }
  return parts;
}

/// Whether a file of this name lies in the folder that it is joined to.
inline bool StaysInside(const std::string& name) {
  return (std::filesystem::path("/folder") / name).lexically_normal().string().starts_with("/folder");
}
