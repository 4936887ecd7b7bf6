#include "puzzle/play/turn/RePlaceNode.h"

#include "PuzzleDumpInfo.pb.h"
#include "framework/random/TesselRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/PlaceNodes.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

bool IsPartOfMatch(PuzzleBlockInstance& block, bool needActive) {
  return PuzzlePopGroupChanger::Instance()->HasGroup(block, needActive);
}

}  // namespace

RePlaceNode::RePlaceNode(PuzzleBoard& board) : _board(&board) {}

bool RePlaceNode::GetLegalReplace(PuzzleBoard& board) {
  RePlaceNode shuffle(board);
  shuffle.FindAllNodeForReShuffle();
  for (int attempt = 1; attempt <= MAX_PLACE_TIME; ++attempt) {
    BlockList move = shuffle.PlaceLegalMatch();
    if (move.empty()) break;
    if (shuffle.PlaceNode(attempt == MAX_PLACE_TIME)) return true;
    shuffle.ResetState(move);
  }
  shuffle.RestoreOriginalPlaces();
  return false;
}

bool RePlaceNode::CanReshuffleCreateMove(PuzzleBoard& board) {
  // Only panels call this function, and the level must play the same without panels. So the state of the random
  // generator is restored at the end.
  const Puzzle::RandomInfo random = MarlowFramework::TesselRandom::GetRandomState();
  RePlaceNode shuffle(board);
  shuffle.FindAllNodeForReShuffle();
  bool hasMove = !shuffle.PlaceLegalMatch().empty();
  shuffle.RestoreOriginalPlaces();
  MarlowFramework::TesselRandom::InitState(random.seed(), random.lastvalue());
  return hasMove;
}

void RePlaceNode::RestoreOriginalPlaces() {
  for (size_t at = 0; at < _blocks.size(); ++at) _blocks[at]->Stay(*_nodes[at]);
}

void RePlaceNode::FindAllNodeForReShuffle() {
  for (PuzzleBlockInstance* block : _board->ActiveBlocks()) {
    if (!block->StayingNode || !block->StayingNode->CanBeShuffled()) continue;
    _blocks.push_back(block);
    _nodes.push_back(block->StayingNode);
    MoveToQueue(*block);
  }
}

BlockList RePlaceNode::PlaceLegalMatch() {
  return PlaceNodes::GetPotentialPlace(
      MatchPatternManager::Instance()->GetShapeListIn(NodeType::None),
      [this, preferred = GetMaxNodeValue()](const BlockList& place) { return TryPlaceMatch(place, preferred); },
      *_board);
}

bool RePlaceNode::TryPlaceMatch(const BlockList& place, NodeValue preferred) {
  NodeValue colour = preferred;
  for (PuzzleBlockInstance* block : place) {
    if (!block->StayingNode) continue;
    if (!block->StayingNode->IsNormalNode()) return false;
    colour = block->StayingNode->Value;  // this piece isn't shuffled, so the match can only have its colour
  }
  NodeList* queue = _queues.Find(colour);
  auto lay = [&](PuzzleBlockInstance* block) {
    if (block->StayingNode) return block->StayingNode->Value == colour;
    if (!IsShuffled(*block) || !queue || queue->empty()) return false;
    block->Stay(*queue->front());
    queue->erase(queue->begin());
    return !IsPartOfMatch(*block, false);
  };
  if (!place.empty() && std::ranges::all_of(place, lay)) return true;
  ResetState(place);
  return false;
}

void RePlaceNode::ResetState(const BlockList& place) {
  for (PuzzleBlockInstance* block : place)
    if (block->StayingNode && IsShuffled(*block)) MoveToQueue(*block);
}

bool RePlaceNode::PlaceNode(bool withOutLegal) {
  struct Visit {
    size_t index;
    std::vector<NodeValue> tried;  // colours tried in this cell; if there are any, the search has placed a piece here
  };
  const BlockList& cells = _board->ActiveBlocks();
  std::vector<int> visits(cells.size());
  std::vector<Visit> stack{{0, {}}};
  while (!stack.empty()) {
    size_t index = stack.back().index;
    if (index == cells.size()) return true;
    if (++visits[index] > DFS_MAX_TIME) break;
    PuzzleBlockInstance& block = *cells[index];
    if (!stack.back().tried.empty()) MoveToQueue(block);

    if (!block.StayingNode && IsShuffled(block)) {
      if (PlaceUntriedColour(block, stack.back().tried, withOutLegal))
        stack.push_back({index + 1, {}});
      else
        stack.pop_back();
    } else if (!withOutLegal && IsPartOfMatch(block, true)) {
      stack.pop_back();
    } else {
      ++stack.back().index;
    }
  }
  for (; !stack.empty(); stack.pop_back())
    if (!stack.back().tried.empty()) MoveToQueue(*cells[stack.back().index]);
  return false;
}

bool RePlaceNode::PlaceUntriedColour(PuzzleBlockInstance& block, std::vector<NodeValue>& tried, bool withOutLegal) {
  while (auto colour = GetRandIndex(tried)) {
    NodeList& queue = _queues[*colour];
    tried.push_back(*colour);
    block.Stay(*queue.front());
    if (withOutLegal || !IsPartOfMatch(block, true)) {
      queue.erase(queue.begin());
      return true;
    }
    block.Leave();
  }
  return false;
}

/// Returns a random colour that is not in `tried`. The more pieces of a colour are left, the more likely it is.
std::optional<NodeValue> RePlaceNode::GetRandIndex(const std::vector<NodeValue>& tried) const {
  auto left = [&](NodeValue colour, const NodeList& queue) {
    return std::ranges::count(tried, colour) ? 0 : static_cast<int>(queue.size());
  };
  int total = 0;
  for (auto [colour, queue] : _queues) total += left(colour, queue);
  int drawn = MarlowFramework::TesselRandom::Range(0, total);
  for (auto [colour, queue] : _queues)
    if ((drawn -= left(colour, queue)) < 0) return colour;
  return {};
}

NodeValue RePlaceNode::GetMaxNodeValue() const {
  NodeValue commonest = NodeValue::None;
  size_t most = 0;
  for (auto [colour, queue] : _queues) {
    if (queue.size() <= most) continue;
    most = queue.size();
    commonest = colour;
  }
  return commonest;
}

bool RePlaceNode::IsShuffled(const PuzzleBlockInstance& block) const {
  return std::ranges::find(_blocks, &block) != _blocks.end();
}

void RePlaceNode::MoveToQueue(PuzzleBlockInstance& block) {
  _queues[block.StayingNode->Value].push_back(block.StayingNode);
  block.Leave();
}

bool RePlaceNode::TryToPlaceTwoNode(BlockList blocks, NodeList nodes, Queues& queues) {
  NodeList pair;
  for (auto [colour, queue] : queues) {
    if (queue.size() < 2) continue;
    pair = {queue[0], queue[1]};
    std::rotate(queue.begin(), queue.begin() + 2, queue.end());
    break;
  }
  if (pair.empty()) return false;

  auto sideBySide = [&]() -> BlockList {
    for (PuzzleBlockInstance* block : blocks)
      for (PuzzleDir dir : {PuzzleDir::Right, PuzzleDir::Up})
        if (auto* partner = block->GetCoordNeighbour(dir); std::ranges::count(blocks, partner)) return {block, partner};
    return {};
  };
  BlockList place = sideBySide();
  if (place.empty()) return false;
  for (PuzzleBlockInstance* block : blocks) block->Leave();
  for (int at : {0, 1}) {
    place[at]->Stay(*pair[at]);
    std::erase(blocks, place[at]);
    std::erase(nodes, pair[at]);
  }
  for (size_t at = 0; at < std::min(blocks.size(), nodes.size()); ++at) blocks[at]->Stay(*nodes[at]);
  return true;
}
