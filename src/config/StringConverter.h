#pragma once
#include "engine/files/Text.h"

class StringConverter {
 public:
  /// A member's name in any letter case, a whole number, or several names with commas between. The zero value for
  /// anything else.
  template <class T>
  static T StringToEnum(const std::string& str) {
    int64_t value = ReadEnum(TypeOf<T>(), str);
    return static_cast<int64_t>(static_cast<T>(value)) == value ? static_cast<T>(value) : T{};
  }

 private:
  static int64_t ReadEnum(const TypeInfo& type, const std::string& str);
};
