/*
 * Makes pieces fall by letting each free cell search its sources and claim a piece through the
 * piece's DropTarget. Init() fills the list of sources, InitDropOutPriority() mirrors it into the
 * source cells, and SortPriority() orders both lists. UpdateDropLogic() waits out a delay and then
 * calls SearchingDroppingNode(), which takes the first source that fits. Cells read each other's
 * `_noNodeCanDropIn`, so an empty neighbour counts as a source only while it can expect a piece
 * itself.
 */
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"

#include "engine/core/Sort.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/play/levels/BlockData.h"

namespace {
constexpr int MaxTeleportsInARow = 100;  // limit, because two teleports can lead into each other
}

void PuzzleBlockDropNodeFinder::Init(PuzzleBlockInstance& block, const LevelData::BlockData& blockData) {
  _ownerBlock = &block;
  _dropInPriorityList = blockData.dropPrioritys;
  std::erase_if(_dropInPriorityList, [](const DroppingPriority& entry) { return entry.Dir() == PuzzleDir::None; });
  if (blockData.TeleType == LevelData::TeleportType::Out || blockData.TeleportOutGroup != -1)
    _dropInPriorityList.emplace_back(PuzzleDir::TeleportFrom, DropPriorityType::Highest);
}

void PuzzleBlockDropNodeFinder::InitDropOutPriority() {
  // A generator that shows its next pieces in a box only feeds the cell straight in front of it. So remove such
  // generators from this cell's list if they lie diagonally to the cell.
  std::erase_if(_dropInPriorityList, [this](const DroppingPriority& entry) {
    const PuzzleBlockInstance* source = _ownerBlock->GetDropLogicNeighbour(entry.Dir());
    return source && source->Generating && !IsStraight(entry.Dir()) &&
           !source->NodeGenerator->GetHighlightTypes().empty();
  });
  // Mirrors the entries with their priorities: if this cell takes pieces from Up, the cell above
  // gets an entry for Down. The removal above comes first, so that both lists agree.
  for (const DroppingPriority& entry : _dropInPriorityList) {
    if (PuzzleBlockInstance* source = _ownerBlock->GetDropLogicNeighbour(entry.Dir()))
      source->DropNodeFinder->_dropOutPriorityList.emplace_back(PuzzleDirUtility::GetOppositeDir(entry.Dir()),
                                                                entry.Priority());
  }
}

void PuzzleBlockDropNodeFinder::SortPriority() {
  SortStable(_dropInPriorityList, std::less());
  SortStable(_dropOutPriorityList, std::less());
}

bool PuzzleBlockDropNodeFinder::UpdateDropLogic(float deltaTime) {
  const PuzzleNodeInstance* node = _ownerBlock->StayingNode;
  // An idle piece keeps resetting the delay, so the countdown cannot run out before the piece
  // starts to leave. With a delay of 0.1 and steps of 0.04, three calls wait and the fourth one
  // searches.
  if (node && node->IsInState(NodeStateId::Idle)) _delayCount = DroppingConfiguration::Instance()->DroppingInDelay;
  if (_ownerBlock->IsLocked()) return true;
  if (!_ownerBlock->IsSceneBlock() || (node && !node->DropTarget.targetBlock)) return false;
  if (_delayCount > 0) {
    _delayCount -= deltaTime;
    return true;
  }
  return SearchingDroppingNode();
}

bool PuzzleBlockDropNodeFinder::SearchingDroppingNode() {
  // Set before the search, so that it stays true if every source fails. CanDropFrom() then rejects
  // this cell while it is empty, and its neighbours stop waiting for it.
  _noNodeCanDropIn = true;
  for (int i = 0; i < std::ssize(_dropInPriorityList); ++i) {
    const DroppingPriority& entry = _dropInPriorityList[i];
    auto [source, dir, isTelePot] = _ownerBlock->GetDropNeighbourBlock(entry.Dir());
    if (!CanDropFrom(source, entry.Priority()) || !_ownerBlock->CanMoveInDir(*source, dir)) continue;
    PuzzleNodeInstance* node = source->GetNodeInOrGenerate();
    if (!node && source->Generating) continue;
    // If the source is empty (`node` is null), a piece will still fall into it. This cell waits for that piece.
    if (node) AddDroppingTarget(*node, isTelePot, entry);
    // Must follow AddDroppingTarget(): `entry` refers to a place in the list, and the rotation
    // puts another entry there if the priority is shared.
    DownPriority(i, _dropInPriorityList);
    _noNodeCanDropIn = false;
    return true;
  }
  return false;
}

bool PuzzleBlockDropNodeFinder::CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority) {
  if (!source || !source->CanAllStatuesDrop()) return false;
  if (source->Generating) return true;
  const PuzzleNodeInstance* node = source->StayingNode;
  if (!node) return !source->InvalidBlock && !source->DropNodeFinder->_noNodeCanDropIn;
  if (!node->CanDrop() && node->IsInState(NodeStateId::Idle)) return false;
  // A piece that is already claimed can be claimed again by another cell, unless the value of its
  // present priority is smaller than the new one.
  return node->DropTarget.droppingPriority >= priority;
}

void PuzzleBlockDropNodeFinder::DownPriority(int index, std::vector<DroppingPriority>& list) {
  DropPriorityType priority = list.at(index).Priority();
  // Relies on equal priorities standing next to each other. The reverse search finds the last of
  // them, and base() points just behind it. For A, B, C, where only A and B share a priority,
  // index 0 gives B, A, C.
  auto last = std::find_if(list.rbegin(), list.rend(), [&](auto& entry) { return entry.Priority() == priority; });
  std::rotate(list.begin() + index, list.begin() + index + 1, last.base());
}

void PuzzleBlockDropNodeFinder::AddDroppingTarget(PuzzleNodeInstance& node, bool isTelePot,
                                                  const DroppingPriority& entry) {
  // Without this test, a piece resting here would get its own cell as its target, and
  // UpdateDropLogic() would treat it as leaving.
  if (node.StayingBlock == _ownerBlock && !node.DropTarget.targetBlock) return;
  node.DropTarget = {_ownerBlock, entry.Priority(), isTelePot};
}

bool PuzzleBlockDropNodeFinder::CanBeDroppedInto(const PuzzleNodeInstance&, PuzzleDir) const {
  return _ownerBlock->IsEmtpyBlock() && !_ownerBlock->IsLocked();
}

bool PuzzleBlockDropNodeFinder::CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir) const {
  const PuzzleNodeInstance* staying = _ownerBlock->StayingNode;
  return !_ownerBlock->IsLocked() && (!staying || staying == &node) && !_ownerBlock->InvalidBlock && node.CanDrop();
}

const std::vector<DroppingPriority>* PuzzleBlockDropNodeFinder::GetFinder(PuzzleDir along) const {
  const PuzzleBlockInstance* block = _ownerBlock;
  for (int step = 0; block && step <= MaxTeleportsInARow; ++step) {
    const PuzzleBlockDropNodeFinder& finder = *block->DropNodeFinder;
    const auto& list = along == PuzzleDir::TeleportTo ? finder._dropOutPriorityList : finder._dropInPriorityList;
    // Must precede the next test, because all_of() is true for an empty list and would send the
    // search on to another cell.
    if (list.empty()) break;
    if (!std::ranges::all_of(list, IsTeleport, &DroppingPriority::Dir)) return &list;
    block = block->GetDropLogicNeighbourBlock(along);
  }
  return nullptr;
}

PuzzleDir PuzzleBlockDropNodeFinder::GetTeleDir(PuzzleDir along) const {
  const std::vector<DroppingPriority>* list = GetFinder(along);
  if (!list) return PuzzleDir::None;
  // GetFinder() only returns lists with at least one entry that is no teleport, so the search
  // finds one. If the first such entry is Down, the result is Up.
  return PuzzleDirUtility::GetOppositeDir(std::ranges::find_if_not(*list, IsTeleport, &DroppingPriority::Dir)->Dir());
}
