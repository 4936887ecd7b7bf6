#pragma once
#include "engine/files/text/Json.h"

namespace TamberUtils {

/// Values to JSON and back, by the names of their fields.
class JsonCodec {
 public:
  template <class T>
  static std::string Serialize(const T& value, bool pretty = false) {
    return ToJson(value).Write(pretty);
  }
  /// Throws JsonError for a text that does not fit.
  template <class T>
  static T Deserialize(std::string_view text) {
    return FromJson<T>(text);
  }
};

}  // namespace TamberUtils
