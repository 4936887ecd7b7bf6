#include "puzzle/play/drops/Generators.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

bool SameKind(const NodeInitProp& a, const NodeInitProp& b) { return a.Type == b.Type && a.Value == b.Value; }

/// True if a generator may create another collectible. One of the columns below the generator must have exactly one
/// empty cell, and there must be fewer collectibles than columns.
bool HasRoomForCollectible(const NodeInitProp& prop, PuzzleBlockNodeGenerator& generator) {
  auto lines = generator.GetAllBlocksUnderGenerator();
  bool lastOfALine = false;
  int standing = 0;
  for (const auto& line : lines) {
    int empty = 0;
    for (PuzzleBlockInstance* block : line) {
      if (PuzzleNodeInstance* node = block->StayingNode)
        standing += SameKind(node->GeneratedKey.Prop, prop);
      else
        empty += !block->InvalidBlock;
    }
    lastOfALine |= empty == 1;
  }
  return lastOfALine && standing < std::ssize(lines);
}

}  // namespace

bool GeneratorHelper::ReachedLimit(const NodeInitProp& prop, PuzzleBlockNodeGenerator* generator) {
  if (generator && !HasRoomForCollectible(prop, *generator)) return true;

  PuzzleBoard* board = PuzzleGameMain::PuzzleScene()->CurrentBoard();
  const auto& [limits, totalLimits] = board->Limits;
  auto atOnce = std::ranges::find_if(limits, [&](const auto& limit) { return SameKind(limit.Prop, prop); });
  if (atOnce != limits.end() && board->GetCurrentNodeTypeCount(prop.Type) >= atOnce->limit) return true;
  auto inAll = std::ranges::find_if(totalLimits, [&](const auto& limit) { return limit.Prop.Type == prop.Type; });
  return inAll != totalLimits.end() && board->GetNodeTypeCount(prop.Type) >= inAll->limit;
}

std::optional<NodeKey> ConcreteGenerator::GenerateNodeKey() {
  if (GeneratorHelper::ReachedLimit(_dropProp.Prop, nullptr)) return std::nullopt;
  return _dropProp.GenerateKey();
}

std::optional<NodeInitProp> ConcreteGenerator::GetProp() const {
  auto bag = std::ranges::find(_dropProp.ExtraConfigs, PopableElementType::FoodBag, &PopableElementConfig::Type);
  if (bag == _dropProp.ExtraConfigs.end()) return _dropProp.Prop;
  return NodeInitProp(bag->Param == 1 ? NodeType::FoodBag1 : NodeType::FoodBag2, NodeValue::None);
}

std::optional<NodeKey> DropCollectGenerator::GenerateNodeKey() {
  if (!_owner->ShouldGenerateDropCollect(_dropProp.ID) || GeneratorHelper::ReachedLimit(_dropProp.Prop, _owner))
    return std::nullopt;
  _owner->UseDrop(_dropProp.ID);
  return _dropProp.GenerateKey();
}

void GroupGenerator::Add(std::unique_ptr<IGenerator> child) {
  float weight = child->Probability();
  if (child->ShouldGenerateFirst()) {
    _firstGeneratoeList.push_back(std::move(child));
  } else if (weight >= 0) {
    _generatorList.push_back(std::move(child));
    _totalProbability += weight;
  } else {
    _cycleList.push_back(std::move(child));
    _cycleTime.push_back(-ToInt(weight));
  }
}

std::optional<NodeKey> GroupGenerator::GenerateNodeKey() {
  for (const auto& first : _firstGeneratoeList)
    if (auto key = first->GenerateNodeKey()) return key;
  if (auto key = GenerateCycleKey()) return key;
  return Pick();
}

// Members of the group with a negative weight come before the random choice: a member with the weight -n creates n
// pieces. These members take turns. If the next one has no pieces left, the turns end permanently, even if other
// members still have pieces.
std::optional<NodeKey> GroupGenerator::GenerateCycleKey() {
  if (_cycleTime.empty() || _cycleTime[_pointer] <= 0) return std::nullopt;
  auto key = _cycleList[_pointer]->GenerateNodeKey();
  if (key) {
    --_cycleTime[_pointer];
    _pointer = (_pointer + 1) % std::ssize(_cycleTime);
  }
  return key;
}

std::vector<NodeInitProp> GroupGenerator::GetHighlightTypes() const {
  std::vector<NodeInitProp> kinds;
  for (const auto* members : {&_firstGeneratoeList, &_generatorList, &_cycleList})
    for (const auto& member : *members)
      if (auto prop = member->GetProp(); prop && member->ShouldHighlight()) kinds.push_back(*prop);
  return kinds;
}

std::optional<NodeKey> ProbalityGenerator::GetProbalityKey() {
  _excluded.clear();
  float remaining = _totalProbability;
  while (IGenerator* member = Draw(remaining)) {
    if (auto key = member->GenerateNodeKey()) return key;
    _excluded.push_back(member);
    remaining -= member->Probability();
  }
  return std::nullopt;
}

IGenerator* ProbalityGenerator::Draw(float totalWeight) const {
  float rest = MarlowFramework::TesselRandom::Range(0.f, totalWeight);
  IGenerator* last = nullptr;  // returned if rounding errors prevent a choice
  for (const auto& member : _generatorList) {
    if (std::ranges::count(_excluded, member.get())) continue;
    rest -= member->Probability();
    if (rest < eps) return member.get();
    if (member->Probability() > 0) last = member.get();
  }
  return last;
}

std::optional<NodeKey> SequenceGenerator::Pick() {
  int count = std::ssize(_generatorList);
  for (int step = 0; step < count; ++step) {
    int index = (now + step) % count;
    if (auto key = _generatorList[index]->GenerateNodeKey()) {
      now = index + 1;
      return key;
    }
  }
  return std::nullopt;
}
