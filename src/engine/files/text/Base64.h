#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Values.h"

namespace engine {

/// Base64 with the standard alphabet and padding, without line breaks. Thread-safe.
struct Base64 {
  static std::string Encode(std::span<const uint8_t> bytes);
  static std::string Encode(std::string_view text);
  static void Encode(std::span<const uint8_t> bytes, std::string& text);  // reuses the memory of `text`
  /// Decodes a text that has the form of Encode(). Throws std::invalid_argument if the text has another form. Returns
  /// no bytes for an empty text.
  static Bytes Decode(std::string_view text);
};

}  // namespace engine
