#pragma once
#include "engine/files/text/Text.h"

class TypeUtility {
 public:
  /// Returns the enum value with this name, or 0 if there is none. Doesn't accept numbers or surrounding spaces.
  template <class T>
  static T GetEnumFromString(const std::string& s, bool isCaseSensitive) {
    return static_cast<T>(Find(TypeOf<T>(), s, isCaseSensitive));
  }

 private:
  static int64_t Find(const TypeInfo& type, const std::string& s, bool isCaseSensitive);
};
