#pragma once

/// A new object of that class. None when there is no such class, it is no T, or it cannot be made without arguments.
template <class T>
Shared<T> MakeByName(std::string_view className) {
  const TypeInfo* type = Types::Find(className);
  if (!type || !type->Is(TypeOf<T>()) || !type->Class().makeShared) return nullptr;
  std::shared_ptr<void> made = type->Class().makeShared();
  return std::shared_ptr<T>(made, static_cast<T*>(type->Up(made.get(), TypeOf<T>())));
}
