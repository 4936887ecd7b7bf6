#include "puzzle/play/levels/LevelData.h"

namespace LevelData {

NodeKey DropProp::GenerateKey() const {
  NodeKey key(Prop);
  key.AddPopables(ExtraConfigs);
  return key;
}

void InitSet::Reset() {
  for (const DropProp& colour : sAllNormalNodeList) List.push_back({colour.Prop, 100});
}

void InitSet::Refresh() {
  for (const DropProp& colour : sAllNormalNodeList)
    if (std::ranges::find(List, colour.Prop, &DropProp::Prop) == List.end()) List.push_back({colour.Prop, 0});
}

InitSet InitSet::DeepColone() const {
  InitSet copy;
  for (const DropProp& entry : List) copy.List.push_back({entry.Prop, entry.ForceWeight});
  return copy;
}

NodeKey DropCollectProp::GenerateKey() const { return NodeKey(Prop); }

void DropSetConfig::SetDropList(const std::vector<DropSetTypeData>& list) { DropList = list; }

const DropSetConfig* DropSet::GetDropConfig(int id) const {
  if (id == -1) return &DefaultDropSet;
  auto found = std::ranges::find(Drops, id, &DropSetConfig::Id);
  return found == Drops.end() ? nullptr : &*found;
}

}  // namespace LevelData
