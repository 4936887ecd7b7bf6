#pragma once

/// Creates an object of this type. Returns null if it is not a T, or has no constructor without parameters.
template <class T>
Shared<T> MakeNew(const TypeInfo& type) {
  if (!type.Is(TypeOf<T>()) || !type.Class().makeShared) return nullptr;
  std::shared_ptr<void> made = type.Class().makeShared();
  return std::shared_ptr<T>(made, static_cast<T*>(type.Upcast(made.get(), TypeOf<T>())));
}
/// Creates an object of the class with this name. Returns null if there is no such class, if it is not a T, or if it
/// has no constructor without parameters.
template <class T>
Shared<T> MakeByName(std::string_view className) {
  const TypeInfo* type = Types::Find(className);
  return type ? MakeNew<T>(*type) : nullptr;
}
/// Returns `thing` if it is an object of the class with this name, and null otherwise. For scripts, which can't use
/// templates. Throws if there is no such class.
template <class T>
Ref<T> CastToClass(Ref<T> thing, std::string_view className) {
  const TypeInfo* type = Types::Find(className);
  if (!type || type->kind != Kind::Class)
    throw std::runtime_error("there is no class '" + std::string(className) + "'");
  const auto from = type->Class().fromTracked;
  return thing && from && from(thing.Get()) ? thing : nullptr;
}
