#include "framework/DebugUtility.h"

#include "engine/core/objects/Transform.h"

bool FrameEngineObjectExtention::IsNull(Ref<Tracked> o) { return !o; }

int DebugUtility::CountObjectChildren(Ref<SceneObject> obj, const std::string& type) {
  const TypeInfo* wanted = type.empty() ? &TypeOf<Transform>() : Types::Find(type);
  if (!wanted) return 0;
  std::vector<Ref<Component>> all = obj->FindAllInTree<Component>(In::WholeTree);
  return static_cast<int>(
      std::count_if(all.begin(), all.end(), [&](auto& one) { return Types::Get(typeid(*one)).Is(*wanted); }));
}
