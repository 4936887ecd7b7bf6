#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {

constexpr int LongestDropPath = 100;  // limit, because teleports can form a loop

/// Returns the next cell on a drop path (the cells through which a piece falls), or null at its end. A piece may be
/// able to leave a cell in several directions:
/// - Directions are tried by their priority. Sideways directions have the priority Low.
/// - If the path has used a direction with a higher priority, `strongSeen` is true. From then on, the path no longer
///   uses sideways directions.
/// - If `bNoLow` is true, a blocked direction with a higher priority sets `strongSeen`, too.
PuzzleBlockInstance* NextOnDropPath(const PuzzleBlockInstance& from, const BlockList& allowed, bool bNoLow,
                                    bool& strongSeen) {
  for (const DroppingPriority& entry : from.DropOutPriority()) {
    bool strong = entry.Priority() < DropPriorityType::Low;
    if (strongSeen && !strong) return nullptr;
    PuzzleBlockInstance* next = from.GetDropLogicNeighbour(entry.Dir());
    if (!next || std::ranges::find(allowed, next) == allowed.end()) continue;
    if (!from.CanDropFrom(&from, entry.Priority()) || next->Generating) continue;
    if (next->InvalidBlock || (bNoLow && !from.CanMoveInDir(*next, entry.Dir()))) {
      strongSeen |= bNoLow && strong;
      continue;
    }
    if (next->StayingNode && !next->StayingNode->CanPop(EliminateType::Item) && !next->CanAllStatuesDrop()) continue;
    strongSeen |= strong;
    return next;
  }
  return nullptr;
}

}  // namespace

void PuzzleBlockInstance::UpdateBlock(float deltaTime) {
  if (DropNodeFinder->UpdateDropLogic(deltaTime)) PuzzleGameMain::GameStatistics()->SetAllBlocksIdle(false);
}

PuzzleNodeInstance* PuzzleBlockInstance::GetNodeInOrGenerate() {
  if (StayingNode || !Generating) return StayingNode;
  if (!NodeGenerator->HavePendingNode()) {
    PuzzleNodeInstance* node = GenerateNewNode({});
    if (!node) return nullptr;
    NodeGenerator->PushPendingNode(*node);
    node->SceneNode->BeginDrop(DroppingConfiguration::Instance()->NodeStartVel);
  }
  return NodeGenerator->GetPendingNode();
}

void PuzzleBlockInstance::AddLogicNeighbour(PuzzleBlockInstance& block, PuzzleDir dir) {
  mDropLogicNeighbourBlocks.push_back({&block, dir, true});
}

PuzzleBlockInstance* PuzzleBlockInstance::GetDropLogicNeighbourBlock(PuzzleDir dir) const {
  for (const DropNeighbourBlock& neighbour : mDropLogicNeighbourBlocks)
    if (neighbour.Dir == dir) return neighbour.Block;
  return nullptr;
}

PuzzleBlockInstance* PuzzleBlockInstance::GetDropLogicNeighbour(PuzzleDir dir) const {
  return GetDropNeighbourBlock(dir).Block;
}

PuzzleBlockInstance::DropNeighbourBlock PuzzleBlockInstance::GetDropNeighbourBlock(PuzzleDir dir) const {
  if (PuzzleBlockInstance* linked = GetDropLogicNeighbourBlock(dir)) return {linked, dir, true};
  // Return null if the teleport has no other end. GetCoordNeighbour() would return this cell itself.
  return {IsTeleport(dir) ? nullptr : GetCoordNeighbour(dir), dir, false};
}

const std::vector<DroppingPriority>& PuzzleBlockInstance::DropOutPriority() const {
  return DropNodeFinder->DropOutPriority();
}

void PuzzleBlockInstance::InitDropOutPriority() { DropNodeFinder->InitDropOutPriority(); }

void PuzzleBlockInstance::SortPriority() { DropNodeFinder->SortPriority(); }

bool PuzzleBlockInstance::CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority) const {
  return PuzzleBlockDropNodeFinder::CanDropFrom(source, priority);
}

bool PuzzleBlockInstance::CanBeDroppedInto(const PuzzleNodeInstance& node, PuzzleDir from) const {
  return DropNodeFinder->CanBeDroppedInto(node, from);
}

bool PuzzleBlockInstance::CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir from) const {
  return DropNodeFinder->CanPassBlock(node, from);
}

PuzzleDir PuzzleBlockInstance::GetTeleportOutDir() const {
  PuzzleDir dir = DropNodeFinder->GetTeleDir(PuzzleDir::TeleportTo);
  if (dir != PuzzleDir::None) return dir;
  return PuzzleDirUtility::GetOppositeDir(DropNodeFinder->GetTeleDir(PuzzleDir::TeleportFrom));
}

PuzzleDir PuzzleBlockInstance::GetTeleportInDir() const {
  PuzzleDir dir = DropNodeFinder->GetTeleDir(PuzzleDir::TeleportFrom);
  if (dir != PuzzleDir::None) return dir;
  return PuzzleDirUtility::GetOppositeDir(DropNodeFinder->GetTeleDir(PuzzleDir::TeleportTo));
}

BlockList PuzzleBlockInstance::GetDropPath(PuzzleBlockInstance& start, const BlockList& allowed, bool bSkipNodeCheck,
                                           bool bNoLow) {
  BlockList path;
  bool strongSeen = false;
  PuzzleBlockInstance* at = &start;
  for (int step = 0; step < LongestDropPath; ++step) {
    at = NextOnDropPath(*at, allowed, bNoLow, strongSeen);
    if (!at) break;
    if (bSkipNodeCheck || (at->StayingNode && at->StayingNode->CanPop(EliminateType::Item))) path.push_back(at);
  }
  return path;
}
