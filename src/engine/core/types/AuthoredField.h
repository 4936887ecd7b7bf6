#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A field of an object that content files can set, found by its name. Content files leave out a leading underscore:
/// "size" is the field `_size`.
struct AuthoredField {
  const FieldInfo* field = nullptr;
  void* owner = nullptr;  // the object, as a pointer to the class that declares the field

  explicit operator bool() const { return field; }
  void* At() const { return field->at(owner); }
  /// Finds a field by its name. Searches the class itself first, then its base classes.
  static AuthoredField Find(const TypeInfo& type, void* object, std::string_view name);
  /// Returns the fields of the base classes first, then those of the class. A record that is written as a list contains
  /// its fields in the same order.
  static std::vector<AuthoredField> All(const TypeInfo& type, void* object);
};

/// Returns the name of a property's setter: "SetProgress" for "progress" or "_progress".
std::string SetterName(std::string_view name);

}  // namespace engine
