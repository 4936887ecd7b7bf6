#pragma once
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"

namespace engine {

/// What the program has kept in a file of its own. A damaged one is none: the next that is written heals it.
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
