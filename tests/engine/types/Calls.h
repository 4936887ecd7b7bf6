#pragma once
#include "engine/core/types/TypeInfo.h"

/// Returns the function with this name and these parameter types, such as "Grow(int)".
inline const OperationInfo& Find(const std::vector<OperationInfo>& operations, std::string_view nameAndTypes) {
  for (const OperationInfo& operation : operations)
    if (std::string(operation.name).append(operation.signature) == nameAndTypes) return operation;
  throw std::out_of_range(std::string(nameAndTypes));
}

/// Calls a function as scripts do: with pointers to the arguments and to memory for the result.
template <class R, class... A>
R Call(OperationInfo::Thunk thunk, void* self, A... arguments) {
  void* values[] = {&arguments..., nullptr};
  if constexpr (std::is_void_v<R>) {
    thunk(self, values, nullptr);
  } else {
    alignas(R) std::byte room[sizeof(R)];
    thunk(self, values, room);
    R result = std::move(*reinterpret_cast<R*>(room));
    reinterpret_cast<R*>(room)->~R();
    return result;
  }
}
