#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Values.h"

namespace engine {

/// The standard alphabet, with padding and without line breaks. Free on every thread.
struct Base64 {
  static std::string Encode(std::span<const uint8_t> bytes);
  static std::string Encode(std::string_view text);
  static void Encode(std::span<const uint8_t> bytes, std::string& text);  // in the room that this has
  /// Throws std::invalid_argument for anything else than Encode would write. An empty text gives no bytes.
  static Bytes Decode(std::string_view text);
};

}  // namespace engine
