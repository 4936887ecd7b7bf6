#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A field that content fills, by its name there: the platform's own ones go without their underscore.
struct AuthoredField {
  const FieldInfo* field = nullptr;
  void* owner = nullptr;  // the part of the object that has it

  explicit operator bool() const { return field; }
  void* At() const { return field->at(owner); }
  /// The derived class's own ones first.
  static AuthoredField Find(const TypeInfo& type, void* object, std::string_view name);
  /// In the order of a record that is written as a list: those of its bases first.
  static std::vector<AuthoredField> All(const TypeInfo& type, void* object);
};

/// The operation that writes what is read by that name: "Set" and the name, without its underscore and with a capital.
std::string SetterName(std::string_view name);

}  // namespace engine
