#pragma once
#include "engine/script/TableJson.h"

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

  // ---- For scripts, by way of their tables.
  static std::string Serialize(const ScriptTable& value, bool pretty = false) { return JsonOf(value).Write(pretty); }
  static ScriptTable Deserialize(std::string_view text) { return TableOf(Json::Parse(text)); }
};

}  // namespace TamberUtils
