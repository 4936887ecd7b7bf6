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
