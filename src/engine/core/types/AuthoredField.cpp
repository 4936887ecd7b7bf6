#include "engine/core/types/AuthoredField.h"

namespace engine {

AuthoredField AuthoredField::Find(const TypeInfo& type, void* object, std::string_view name) {
  auto called = [name](std::string_view own) { return own == name || (own.starts_with('_') && own.substr(1) == name); };
  for (const FieldInfo& field : type.Class().fields)
    if (field.authored && called(field.name)) return {&field, object};
  for (const BaseInfo& base : type.Class().bases)
    if (AuthoredField found = Find(base.type(), base.up(object), name)) return found;
  return {};
}

std::vector<AuthoredField> AuthoredField::All(const TypeInfo& type, void* object) {
  std::vector<AuthoredField> all;
  for (const BaseInfo& base : type.Class().bases) {
    std::vector<AuthoredField> above = All(base.type(), base.up(object));
    all.insert(all.end(), above.begin(), above.end());
  }
  for (const FieldInfo& field : type.Class().fields)
    if (field.authored) all.push_back({&field, object});
  return all;
}

std::string SetterName(std::string_view name) {
  std::string setter = "Set" + std::string(name.substr(name.starts_with('_')));
  if (setter.size() > 3 && setter[3] >= 'a' && setter[3] <= 'z') setter[3] = static_cast<char>(setter[3] - 32);
  return setter;
}

}  // namespace engine
