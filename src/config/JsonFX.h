#pragma once
#include "engine/files/text/Json.h"

namespace TamberUtils {

class JsonFX {
 public:
  /// Fills the public fields of a new T from the members of the same names. Text that does not fit is an error.
  template <class T>
  static T Deserialize(const std::string& json) {
    return Json::Parse(json).To<T>();
  }
};

}  // namespace TamberUtils
