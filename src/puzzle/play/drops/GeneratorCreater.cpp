#include "puzzle/play/drops/GeneratorCreater.h"

#include "puzzle/play/drops/Generators.h"

using namespace LevelData;

namespace {

class TreeBuilder {
 public:
  TreeBuilder(PuzzleBlockNodeGenerator* owner, const DropSet& dropSet) : _owner(owner), _dropSet(dropSet) {}

  std::unique_ptr<IGenerator> MakeGroup(const DropSetConfig& config) {
    std::unique_ptr<GroupGenerator> group;
    if (config.DropType == DropSetBaseType::Sequence) group = std::make_unique<SequenceGenerator>();
    if (config.DropType == DropSetBaseType::Probability) group = std::make_unique<ProbalityGenerator>();
    if (group) Fill(*group, config);
    return group;
  }

  void Fill(GroupGenerator& group, const DropSetConfig& config) {
    _enclosingSets.push_back(config.Id);
    for (const DropSetTypeData& entry : config.DropList)
      if (auto member = MakeMember(entry)) group.Add(std::move(member));
    _enclosingSets.pop_back();
  }

 private:
  std::unique_ptr<IGenerator> MakeMember(const DropSetTypeData& entry) {
    switch (entry.Type) {
      case DropSetSubType::Node:
        return std::make_unique<ConcreteGenerator>(entry.ProbilityData);
      case DropSetSubType::DropCollect:
        return std::make_unique<DropCollectGenerator>(entry.DropCollectConfig, _owner);
      case DropSetSubType::Group:
        return MakeNested(entry.GroupID);
    }
    return nullptr;
  }

  std::unique_ptr<IGenerator> MakeNested(int id) {
    const DropSetConfig* config = _dropSet.GetDropConfig(id);
    if (config && !std::ranges::count(_enclosingSets, id)) return MakeGroup(*config);
    Log::Error("[LevelData] drop set {}: left out the set {}, which {}", _enclosingSets.back(), id,
               config ? "contains it" : "does not exist");
    return nullptr;
  }

  PuzzleBlockNodeGenerator* _owner;
  const DropSet& _dropSet;
  std::vector<int> _enclosingSets;  // ids of the drop sets (lists of pieces) that are being built, outermost first
};

}  // namespace

std::unique_ptr<IGenerator> GeneratorCreater::Create(const LevelData::DropSetConfig& config,
                                                     PuzzleBlockNodeGenerator* owner,
                                                     const LevelData::DropSet& dropSet) {
  return TreeBuilder(owner, dropSet).MakeGroup(config);
}

void GeneratorCreater::Add(GroupGenerator& group, const LevelData::DropSetConfig& config,
                           PuzzleBlockNodeGenerator* owner, const LevelData::DropSet& dropSet) {
  TreeBuilder(owner, dropSet).Fill(group, config);
}
