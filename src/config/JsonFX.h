#pragma once
#include "engine/files/text/Json.h"

namespace TamberUtils {

class JsonFX {
 public:
  /// Creates a T and fills its public fields from the JSON members with the same names. Throws if the text isn't valid
  /// JSON or doesn't match T.
  template <class T>
  static T Deserialize(const std::string& json) {
    return Json::Parse(json).To<T>();
  }
};

}  // namespace TamberUtils
