#pragma once

/// A new object of that class. None when it is no T, or cannot be made without arguments.
template <class T>
Shared<T> MakeNew(const TypeInfo& type) {
  if (!type.Is(TypeOf<T>()) || !type.Class().makeShared) return nullptr;
  std::shared_ptr<void> made = type.Class().makeShared();
  return std::shared_ptr<T>(made, static_cast<T*>(type.Up(made.get(), TypeOf<T>())));
}
/// The same by its name, also none when no class has it.
template <class T>
Shared<T> MakeByName(std::string_view className) {
  const TypeInfo* type = Types::Find(className);
  return type ? MakeNew<T>(*type) : nullptr;
}
/// The thing itself if it is of that class, else none. For scripts, which name the class where code has a template.
template <class T>
Ref<T> OfClass(Ref<T> thing, std::string_view className) {
  const TypeInfo* type = Types::Find(className);
  if (!type || type->kind != Kind::Class)
    throw std::runtime_error("there is no class '" + std::string(className) + "'");
  const auto from = type->Class().fromTracked;
  return thing && from && from(thing.Get()) ? thing : nullptr;
}
