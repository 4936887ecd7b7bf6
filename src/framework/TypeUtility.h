#pragma once
#include "engine/files/text/Text.h"

class TypeUtility {
 public:
  /// The member of that name; no number and no blank is taken. The zero value when there is none.
  template <class T>
  static T GetEnumFromString(const std::string& s, bool isCaseSensitive) {
    return static_cast<T>(Find(TypeOf<T>(), s, isCaseSensitive));
  }

 private:
  static int64_t Find(const TypeInfo& type, const std::string& s, bool isCaseSensitive);
};
