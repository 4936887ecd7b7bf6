#include "engine/core/types/BoundOperation.h"

namespace engine {

void BoundOperation::Run(void* const* arguments) const {
  if (!operation) throw MissingObject();
  const TypeInfo& type = operation->result();
  if (type.kind == Kind::Nothing) return operation->call(self, arguments, nullptr);
  auto align = std::align_val_t(type.align);
  auto release = [align](void* room) { ::operator delete(room, align); };
  std::unique_ptr<void, decltype(release)> room(::operator new(type.size, align), release);
  operation->call(self, arguments, room.get());
  type.drop(room.get());
}

void BoundOperation::CallHook(const TypeInfo& type, void* object, std::string_view hook) {
  if (auto found = FindWithoutParameters(type, object, hook)) Guarded(hook, [&found] { found.Run(); });
}

}  // namespace engine
