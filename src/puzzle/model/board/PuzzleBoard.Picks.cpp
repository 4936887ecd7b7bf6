/*
 * Picks random cells and pieces of the board and puts new layers on them. The picking methods
 * leave the board unchanged, while the two Generate methods add to it. If the caller names no
 * pieces, the candidates are filtered, a random subset is chosen, and each chosen piece gets a
 * layer and then its view.
 */
#include "puzzle/model/board/PuzzleBoard.h"
#include "framework/collections/SortAlgorithm.h"
#include "puzzle/elements/layers/PopableStatusFactory.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/layers/BlockPuzzleState.h"
#include "puzzle/model/layers/NodePuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

using MarlowFramework::TesselRandom;

namespace {

// A missing launcher, or one without a piece, gives NodeValue::None instead of a null access.
NodeValue ColourOf(Ref<GamePuzzleNode> launcher) {
  return launcher && launcher->NodeInstance ? launcher->NodeInstance->Value : NodeValue::None;
}

Ref<GamePuzzleState> CreateThrownView(PuzzleState& layer, Ref<GamePuzzleNode> launcher, int index) {
  Ref<GamePuzzleState> view = PopableStatusFactory::CreateGamePopable(layer.PopableType(), ColourOf(launcher));
  // Stored here so that the layer already knows its launcher when the caller passes the view to
  // InitGameState().
  layer.SetLauncher(launcher, index);
  return view;
}

}  // namespace

BlockList PuzzleBoard::GetRandomBareBlock(int count) const {
  using Is = BlockListHelper;
  BlockList candidates = Is::GetBlocks(GetActiveNormalBlocks(), {Is::FilterBareBlock, Is::FilterNoWaterDropBlock,
                                                                 Is::FilterNoFoodBagBlock, Is::FilterNoBoosterSkip});
  // Stops early when the candidates run out, so the list can be shorter than `count`.
  BlockList picked;
  while (std::ssize(picked) < count && !candidates.empty()) picked.push_back(TesselRandom::Take(candidates));
  return picked;
}

PuzzleNodeInstance* PuzzleBoard::GetRandNormalNode() const {
  const FastRectInt& rect = ActiveRect();
  int column = TesselRandom::Range(rect.xMin, rect.xMax) - rect.xMin;
  int row = TesselRandom::Range(rect.yMin, rect.yMax) - rect.yMin;
  // The random column and row are only the starting point. The loops wrap round the region and
  // test each cell once, so null means that it holds no normal piece. With xMin 2, width 3 and
  // column 2, the columns tried are 4, 2 and 3.
  for (int c = 0; c < rect.width; ++c) {
    for (int r = 0; r < rect.height; ++r) {
      PuzzleNodeInstance* node =
          GetNodeIn({rect.xMin + (column + c) % rect.width, rect.yMin + (row + r) % rect.height});
      if (node && node->IsNormalNode()) return node;
    }
  }
  return nullptr;
}

void PuzzleBoard::GenerateBlockPuzzleState(const PopableElementConfig& config, Ref<GamePuzzleNode> launcher,
                                           const BlockList& blocks) {
  for (int k = 0; k < std::ssize(blocks); ++k) {
    BlockPuzzleState* layer = PopableStatusFactory::CreatePopable(config, *blocks[k]);
    // The view is created only after the cell has accepted the layer.
    if (blocks[k]->PuzzleStatuses.Add(layer))
      layer->InitGameState(CreateThrownView(*layer, launcher, k), *blocks[k], false);
  }
}

void PuzzleBoard::GenerateNodePuzzleState(PopableElementType type, int count, Ref<GamePuzzleNode> launcher,
                                          const std::vector<PopableElementType>& excludedTypes,
                                          std::optional<NodeList> nodes, float delay, float gap) {
  // Only a missing list leads to a random choice. An empty list is kept, and nothing is added.
  if (!nodes) nodes = FindNewNodePuzzleStateTargets(type, count, launcher, excludedTypes);
  for (int k = 0; k < std::ssize(*nodes); ++k) {
    PuzzleNodeInstance& node = *(*nodes)[k];
    NodePuzzleState* layer = PopableStatusFactory::CreatePopable(type, node);
    // Each piece gets a delay longer by `gap` than the one before: with delay 0.5 and gap 0.1, the
    // third gets 0.7. A refused layer leaves its time slot unused.
    if (node.PuzzleStatuses.Add(layer))
      layer->InitGameState(CreateThrownView(*layer, launcher, k), node, delay + k * gap);
  }
}

NodeList PuzzleBoard::FindNewNodePuzzleStateTargets(PopableElementType type, int count, Ref<GamePuzzleNode> launcher,
                                                    const std::vector<PopableElementType>& excludedTypes) const {
  NodeList candidates = GetNodePuzzleStateCandidates(type, launcher, excludedTypes);
  return SortAlgorithm::GetRandomMembers(candidates, count);
}

NodeList PuzzleBoard::GetNodePuzzleStateCandidates(PopableElementType type, Ref<GamePuzzleNode> launcher,
                                                   const std::vector<PopableElementType>& excludedTypes) const {
  NodeValue colour = ColourOf(launcher);
  NodeList candidates = _nodeHolder->GetActiveNormalNode(*this);
  std::erase_if(candidates, [&](const PuzzleNodeInstance* node) {
    auto carries = [node](PopableElementType layer) { return node->PuzzleStatuses.Contains(layer); };
    // Without a launcher colour the last test is off. Otherwise pieces of the launcher's own
    // colour are left out.
    return carries(type) || std::ranges::any_of(excludedTypes, carries) || node->StayingBlock->IsLocked() ||
           (colour != NodeValue::None && node->Value == colour);
  });
  return candidates;
}
