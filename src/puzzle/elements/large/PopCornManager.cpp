#include "puzzle/elements/large/PopCornManager.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/elements/large/PuzzleCombinedNode.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNodePCorn.h"

using MarlowFramework::TesselRandom;

namespace {
template <class Places>
std::vector<int> ScoresDescending(const Table<int, Places>& byScore) {
  std::vector<int> scores;
  for (auto [score, places] : byScore) scores.push_back(score);
  std::ranges::sort(scores, std::greater());
  return scores;
}

int LandingScoreOf(const PuzzleBlockInstance& block) {
  const PuzzleNodeInstance* node = block.StayingNode;
  if (block.InvalidBlock || !node || !block.CanAllPopableSwitch() || !node->CanAllPopableSwitch() ||
      !node->IsInState(NodeStateId::Idle))
    return -1;
  if (node->IsNormalNode()) return block.CanBecomePCorn && node->Type != NodeType::JigsawPiece ? 10000 : 100;
  if (node->IsItemNode()) return block.CanBecomePCorn ? 1000 : 10;
  return -1;
}

bool Holds(const PuzzleBlockInstance& block, NodeType type) {
  return block.StayingNode && block.StayingNode->Type == type;
}

bool HoldsLooseBarPart(const PuzzleBlockInstance& block) {
  return Holds(block, NodeType::SubPCornBar) && block.StayingNode->GetSiblingNodes().empty();
}

/// Returns true if both cells contain parts of the same popcorn bar from a saved game. In a saved game, each part has
/// the hit points of the whole bar.
bool AreHalvesOfABar(const PuzzleBlockInstance& first, const PuzzleBlockInstance* second) {
  if (!second || !HoldsLooseBarPart(first) || !HoldsLooseBarPart(*second)) return false;
  int hitPoint = first.StayingNode->HitPoint();
  return hitPoint > 0 && hitPoint == second->StayingNode->HitPoint();
}

Vector3 PlaceOf(const PuzzleNodeInstance& part) { return part.StayingBlock->SceneBlock->GetTransform()->Position(); }

/// Returns the position from which a popcorn box throws a bar: between two parts on one side of the box, or the middle
/// of the box if it has too few parts.
Vector3 BarThrowStart(const NodeList& parts, size_t index) {
  if (index + 2 < parts.size()) return (PlaceOf(*parts[index]) + PlaceOf(*parts[index + 2])) / 2;
  Vector3 sum;
  for (const PuzzleNodeInstance* part : parts) sum += PlaceOf(*part);
  return sum / parts.size();
}

void Replace(PuzzleBlockInstance& block, NodeType type) { block.ExecuteKey(NodeKey(type, NodeValue::None), false); }

template <class View>
Ref<View> SpawnView(NodeType type) {
  Ref<View> view = PuzzleViews::SpawnAs<View>(NodeFactory::LoadNode({type, NodeValue::None}));
  view->Reset();
  return view;
}

/// Creates a popcorn bar from the parts in these cells.
void MakeBar(Ref<GamePuzzleNodePCornBar> view, const BlockList& cells) {
  NodeKey key(NodeType::PCornBar, NodeValue::None);
  auto& bar = dynamic_cast<PuzzleNodePCornBar&>(*NodeFactory::CreateNodeInstance(key, *cells.at(0), cells));
  bar.SetStayingBlock(*cells.front());
  bar.BindSceneNode(view);
  view->BindNodeInstance(bar);
  view->SetRow();
  bar.AdjustGameNodePosition();
}
}  // namespace

void PopCornManager::Init(PuzzleBoard& board) { owner = &board; }

void PopCornManager::GeneratePopCorn(const BlockList& blocks) {
  for (PuzzleBlockInstance* block : blocks) {
    if (!HoldsLooseBarPart(*block)) continue;
    Log::Error("[Puzzle] The part of a popcorn bar at {0} has no bar, and is removed", block->Coord.ToString());
    block->StayingNode->Die();
  }
  PuzzleOwnerNode::CreateOwnersOfParts(blocks, NodeType::SubPCornBox, NodeType::PCornBox);
}

void PopCornManager::ClearDuplicateHitPoints(const BlockList& blocks) {
  OrderedSet<int> seen;
  for (PuzzleBlockInstance* block : blocks)
    if (Holds(*block, NodeType::SubPCornBox) && !seen.Add(block->PresetGroupID)) block->StayingNode->SetHitPoint(0);
}

void PopCornManager::JoinSavedBars(const BlockList& blocks) {
  for (PuzzleBlockInstance* first : blocks) {
    for (PuzzleDir dir : {PuzzleDir::Right, PuzzleDir::Up}) {
      PuzzleBlockInstance* second = first->GetCoordNeighbour(dir);
      if (!AreHalvesOfABar(*first, second)) continue;
      // Count the hit points only once: in a saved game, each part has the hit points of the whole bar, and the new bar
      // adds up the hit points of its parts.
      second->StayingNode->SetHitPoint(0);
      auto view = SpawnView<GamePuzzleNodePCornBar>(NodeType::PCornBar);
      view->Object()->SetParent(first->ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::NODE_LAYER),
                                Keep::Local);
      view->SetDirection(dir);
      MakeBar(view, {first, second});
      view->UpdateImage(true);
    }
  }
}

// ---- Finding cells for bars and pieces.

PopCornManager::ScorePanel PopCornManager::GeneratePCornScorePanel() const {
  ScorePanel panel;
  for (PuzzleBlockInstance* block : owner->ActiveBlocks()) panel.Set(block, LandingScoreOf(*block));
  return panel;
}

void PopCornManager::TryToAddBlockInstance(PuzzleBlockInstance& block, Table<int, BlockList>& allPossibleBlock,
                                           const ScorePanel& scorePanel) {
  if (int score = scorePanel.Get(&block); score > 0) allPossibleBlock[score].push_back(&block);
}

void PopCornManager::TryToAddBlockGroup(PuzzleBlockInstance& block1, PuzzleBlockInstance* block2,
                                        Groups& allPossibleGroup, const ScorePanel& scorePanel, PuzzleDir dir) {
  int a = scorePanel.Get(&block1), b = scorePanel.Get(block2);
  if (a > 0 && b > 0 && block1.CanMoveInDir(*block2, dir))
    allPossibleGroup[a + b].push_back({{&block1, block2}, a + b, dir});
}

PopCornManager::Groups PopCornManager::FindLandingPlaces() const {
  ScorePanel scores = GeneratePCornScorePanel();
  Groups groups;
  for (PuzzleDir dir : {PuzzleDir::Right, PuzzleDir::Up})
    for (PuzzleBlockInstance* block : owner->ActiveBlocks())
      TryToAddBlockGroup(*block, block->GetCoordNeighbour(dir), groups, scores, dir);
  return groups;
}

bool PopCornManager::HasRoomForBars() const {
  std::vector<PuzzleBlockGroup> all;
  for (auto [score, groups] : FindLandingPlaces()) all.insert(all.end(), groups.begin(), groups.end());
  return !TryToFindBlockGroupPair(all).empty();
}

bool PopCornManager::HasRoomForPieces(int total) const {
  return std::ranges::count_if(owner->ActiveBlocks(), [](auto* block) { return LandingScoreOf(*block) > 0; }) >= total;
}

std::vector<PuzzleBlockGroup> PopCornManager::FindPositionForPCornBar() const {
  Groups groups = FindLandingPlaces();
  std::vector<PuzzleBlockGroup> shuffled;
  for (int score : ScoresDescending(groups)) {
    while (!groups[score].empty()) shuffled.push_back(TesselRandom::Take(groups[score]));
    if (auto pair = TryToFindBlockGroupPair(shuffled); !pair.empty()) return pair;
  }
  return {};
}

std::vector<PuzzleBlockGroup> PopCornManager::TryToFindBlockGroupPair(
    const std::vector<PuzzleBlockGroup>& shuffledList) {
  for (auto first = shuffledList.begin(); first != shuffledList.end(); ++first)
    for (auto second = first + 1; second != shuffledList.end(); ++second)
      if (CheckBlockGroupNotCollide(*first, *second)) return {*first, *second};
  return {};
}

bool PopCornManager::CheckBlockGroupNotCollide(const PuzzleBlockGroup& g1, const PuzzleBlockGroup& g2) {
  return std::ranges::find_first_of(g1.Members, g2.Members) == g1.Members.end();
}

BlockList PopCornManager::FindPositionForPCornPiece(int total) const {
  ScorePanel scores = GeneratePCornScorePanel();
  Table<int, BlockList> blocks;
  for (PuzzleBlockInstance* block : owner->ActiveBlocks()) TryToAddBlockInstance(*block, blocks, scores);

  BlockList places;
  for (int score : ScoresDescending(blocks)) {
    while (!blocks[score].empty()) {
      places.push_back(TesselRandom::Take(blocks[score]));
      if (std::ssize(places) == total) return places;
    }
  }
  return {};
}

// ---- Throwing bars and pieces.

void PopCornManager::GenerateCornBar(const NodeList& mSubNodes, const std::vector<PuzzleBlockGroup>& blockGroups) {
  for (size_t index = 0; index < blockGroups.size(); ++index) {
    const PuzzleBlockGroup& place = blockGroups[index];
    auto view = SpawnView<GamePuzzleNodePCornBar>(NodeType::PCornBar);
    view->SetDirection(place.Dir);
    Throw(*view, BarThrowStart(mSubNodes, index), place, [view, cells = place.Members] { LandBar(view, cells); });
  }
}

void PopCornManager::LandBar(Ref<GamePuzzleNodePCornBar> view, const BlockList& cells) {
  for (PuzzleBlockInstance* cell : cells) Replace(*cell, NodeType::SubPCornBar);
  MakeBar(view, cells);
  view->StopFlying();
}

void PopCornManager::GenerateCornPieces(PuzzleNodePCornBar& cornBar, const BlockList& blockInstances) {
  for (PuzzleBlockInstance* cell : blockInstances) {
    auto view = SpawnView<GamePuzzleNodePCornPiece>(NodeType::PCornPiece);
    view->StartToFly();
    Throw(*view, cornBar.SceneNode->GetTransform()->Position(), {.Members = {cell}}, [view, cell] {
      view->Unload();
      Replace(*cell, NodeType::PCornPiece);
    });
  }
}

void PopCornManager::Throw(GamePuzzleNode& view, Vector3 from, const PuzzleBlockGroup& place, Callback<void()> arrive) {
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  view.Object()->SetParent(owner->BoardView->GetGridLayer(GamePuzzleBoard::NODE_UPPER_LAYER), Keep::Local);
  view.GetTransform()->SetPosition(from + settings.PopCornGenerateOffset);
  for (PuzzleBlockInstance* cell : place.Members) cell->StayingNode->Lock();
  GamePuzzleEffect::PlayPopCornFlyAnimation(place.MiddlePosition(), view.GetTransform(), [view = Ref(&view), arrive] {
    if (view) arrive();  // the view is gone if a saved game has replaced the board
  });
}
