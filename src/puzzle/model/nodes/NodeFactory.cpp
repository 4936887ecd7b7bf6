/*
 * Draws pieces and colours by weight, looks up the rules for types of pieces, and turns the piece
 * of a cell into a special one. All draws go through GetRandomProp and share one static random
 * generator, so an additional draw changes the results of all later ones. Passing the two values
 * from GetRandomState to InitState restores the generator.
 */
#include "puzzle/model/nodes/NodeFactory.h"

#include "PuzzleDumpInfo.pb.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/play/drops/DynamicDropConfiguration.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using LevelData::DropProp;

namespace {

/// Increases the weight of colours that have fewer pieces on the board than their share, and decreases the weight of
/// those that have more.
class ColourBalance {
 public:
  // Entries without a colour don't count towards the weights, and a null `placed` switches the
  // balancing off.
  ColourBalance(const std::vector<DropProp>& props, const PlacedColours* placed) : _placed(placed) {
    if (!placed) return;
    for (const DropProp& prop : props)
      if (prop.Prop.Value != NodeValue::None) _weights += prop.ForceWeight;
    for (auto [colour, count] : *placed) _total += count;
  }

  // Compares the colour's share of the placed pieces with its share of the weights. With weights 1
  // and 3, and 4 of 10 placed pieces in the first colour, 0.25 is due but 0.4 is there, so the
  // first colour gets LowRatio.
  float BalancingFactorOf(const DropProp& prop) const {
    if (!_placed || prop.Prop.Value == NodeValue::None) return 1;
    const int* count = _placed->Find(prop.Prop.Value);
    // A colour that isn't in the table has share 0, so an empty table causes no division by zero.
    float share = count ? static_cast<float>(*count) / _total : 0, due = prop.ForceWeight / _weights;
    if (due > share) return DroppingConfiguration::Instance()->HighRatio;
    return due < share ? DroppingConfiguration::Instance()->LowRatio : 1;
  }

 private:
  const PlacedColours* _placed;
  float _weights = 0;
  int _total = 0;
};

/// The rules for each type of piece. Each level loads them again, because an update may have changed them.
struct NodeBasicProps : Tracked {
  NodeBasicProps() {
    // If the asset can't be loaded, the table stays empty, and GetNodeBasicProp logs an error at
    // each call.
    if (auto list = GameAssetManager::Instance()->LoadAsset<NodeBasicPropList>(NodeFactory::PROP_FILE_PATH))
      for (const NodeBasicProp& row : list->props) byType.Add(row.NodeType, row);
  }
  Table<NodeType, NodeBasicProp> byType;
};

}  // namespace

void NodeFactory::InitState(uint32_t seed, uint32_t lastValue) { _randomGenerator.InitState(seed, lastValue); }

Puzzle::RandomInfo NodeFactory::GetRandomState() {
  Puzzle::RandomInfo state;
  state.set_seed(_randomGenerator.Seed());
  state.set_lastvalue(_randomGenerator.LastValue());
  return state;
}

NodeBasicProp NodeFactory::GetNodeBasicProp(NodeType type) {
  if (const NodeBasicProp* row = LevelStore::Of<NodeBasicProps>().byType.Find(type)) return *row;
  Log::Error("[Puzzle] {0} has no row for {1}", PROP_FILE_PATH, ToText(type));
  return {.NodeType = type};
}

// The result points into `propList`, so it must not be used after that list has changed or gone.
const DropProp* NodeFactory::GetRandomProp(const std::vector<DropProp>& propList,
                                           const std::vector<NodeInitProp>& notAcceptablePropList,
                                           const PlacedColours* placedNodeDic, bool bUseDynamic) {
  ColourBalance balance(propList, placedNodeDic);
  auto weightOf = [&](int i) {
    const DropProp& prop = propList[i];
    if (std::ranges::count(notAcceptablePropList, prop.Prop)) return 0.f;
    return balance.BalancingFactorOf(prop) *
           (bUseDynamic ? DynamicDropConfiguration::Instance()->GetCalculatedWeight(propList, i) : prop.ForceWeight);
  };
  float total = 0;
  for (int i = 0; i < std::ssize(propList); ++i) total += weightOf(i);
  float roll = _randomGenerator.NextFloat(0, total);
  // Rounding errors can leave a small remainder in `roll`. In that case the last entry is chosen, because a generator
  // that gets null would repeat the same choice for ever.
  const DropProp* drawn = nullptr;
  // Each entry takes up a stretch as long as its weight. With weights 2, 0 and 3 and a roll of 4,
  // the first entry leaves 2, the second is skipped, and the third is chosen because 2 <= 3.
  for (int i = 0; i < std::ssize(propList); ++i) {
    float weight = weightOf(i);
    // Without this, a roll of 0 would choose a forbidden entry at the start of the list, because 0
    // <= 0.
    if (weight == 0) continue;
    drawn = &propList[i];
    if (roll <= weight) break;
    roll -= weight;
  }
  return drawn;
}

NodeValue NodeFactory::GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                      const std::vector<DropProp>& dropPropList) {
  const DropProp* prop = GetRandomProp(dropPropList, notAccept);
  return prop ? prop->Prop.Value : NodeValue::None;
}

void NodeFactory::CreateItemFromNormal(PuzzleBlockInstance& bi) {
  const DropProp* item = GetRandomProp(PowerConfiguration::Instance()->TransformItems);
  // If no entry can be drawn, the cell keeps its piece and nothing is counted.
  if (!item) return;
  NodeKey key(item->Prop);
  key.GeneratingEff = "FX_LastBouns_Target";
  PuzzleNodeInstance* node = bi.ExecuteKey(key, false);
  NodeType type = key.Prop.Type;
  PuzzleGameMain::GameStatistics()->OnNodeMerged(type);
  PuzzleGameMain::GameStatistics()->OnNodeMergedShowUIEffect(type);
  if (node) GamePuzzleEffect::ShowLeaguePointForRocket(*node);
}
