#pragma once
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"

namespace engine {

/// Reads a value that the program has stored in a JSON file. Returns nullopt if the file is missing or damaged. A
/// damaged file needs no repair, because the program replaces it when it stores the next value.
template <class T>
std::optional<T> ReadJsonFile(const std::string& path) {
  try {
    if (const auto text = Files::ReadText(path)) return FromJson<T>(*text);
  } catch (const JsonError& error) {
    Log::Warning("{} cannot be read: {}", path, error.what());
  }
  return {};
}

}  // namespace engine
