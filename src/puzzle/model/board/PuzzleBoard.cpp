/*
 * Runs the board during play: it hands frame and turn events to the cells and pieces, answers
 * lookups by coordinate, and moves play from one region to the next. Questions about targets,
 * collectibles and the active rectangle go to the current region, which is found through one
 * index, so changing that index redirects them all. The counters of pieces and targets are kept
 * here as well. They only record what callers report, and the target counters must be filled again
 * for each region.
 */
#include "puzzle/model/board/PuzzleBoard.h"

#include "engine/files/text/Text.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/elements/spreading/ActiveFoamNodeManager.h"
#include "puzzle/elements/spreading/SpreadingIceManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoardSubLevel.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupFinal.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/play/turn/RePlaceNode.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

using LevelData::LevelTarget;

namespace {

int MovesLeft() { return PuzzleGameMain::Instance()->Level->LeftStep; }

template <class Key>
void DecrementIfPresent(Table<Key, int>& counts, Key key) {
  // A type without an entry stays without one, which matters for TargetMax, where a missing type
  // means no limit. Nothing stops a counter at zero.
  if (int* count = counts.Find(key)) --*count;
}

std::string CellText(const PuzzleBlockInstance& block) {
  const PuzzleNodeInstance* node = block.StayingNode;
  // Generating is tested before InvalidBlock, so an empty cell with both flags shows as "v".
  if (!node) return block.Generating ? "v " : block.InvalidBlock ? "# " : ". ";
  if (node->Type == NodeType::Normal) return ToText(node->Value).substr(0, 1) + " ";
  return ToText(node->Type).substr(0, 2);
}

}  // namespace

// ---- Frames and turns.

void PuzzleBoard::UpdateBlocks(float deltaTime) {
  for (PuzzleBlockInstance* block : _blocks) block->UpdateBlock(deltaTime);
  _nodeHolder->Update(deltaTime);
}

void PuzzleBoard::InterpolateFalls(float undrawnShare) { _nodeHolder->InterpolateFalls(undrawnShare); }

void PuzzleBoard::ForEachNode(const BlockList& blocks, void (PuzzleNodeInstance::*step)()) {
  // The piece is looked up when the loop reaches its cell, so a step that empties a later cell
  // makes the loop skip that one.
  for (const PuzzleBlockInstance* block : blocks)
    if (block->StayingNode) (block->StayingNode->*step)();
}

void PuzzleBoard::OnStartGame() {
  ForEachNode(_blocks, &PuzzleNodeInstance::OnStartGame);
  _nodeHolder->Start();
}

void PuzzleBoard::UpdateNewTurn() { ForEachNode(_blocks, &PuzzleNodeInstance::OnNewTurn); }

void PuzzleBoard::OnEndTurn() { ForEachNode(_blocks, &PuzzleNodeInstance::OnEndTurn); }

void PuzzleBoard::OnPuzzleEnd() {
  // The pieces are told first, while the holder has not yet been destroyed.
  ForEachNode(_blocks, &PuzzleNodeInstance::OnPuzzleEnd);
  _nodeHolder->Destroy();
}

void PuzzleBoard::PopBoardNormal() { ForEachNode(ActiveBlocks(), &PuzzleNodeInstance::CheckPop); }

bool PuzzleBoard::CheckExpanding() {
  // If foam must spread, || stops there and UpdateInfo() is not called for the ice.
  return _nodeHolder->CheckExpand(*this) || _spreadingIceManager->UpdateInfo(_blocks);
}

void PuzzleBoard::UpdateExpanding() {
  _nodeHolder->UpdateExpanding(*this);
  // Null means that no cell was chosen for the ice, and then only the foam step has run.
  if (PuzzleBlockInstance* block = _spreadingIceManager->ChooseExpandPos(_blocks))
    _spreadingIceManager->ExpandSpreadingIce(*block);
}

void PuzzleBoard::RestartSpreadCounts() {
  _nodeHolder->FoamManager()->ResetCurrentFoam(_blocks);
  _spreadingIceManager->ResetCurrentSpreadingIce(_blocks);
}

void PuzzleBoard::MakeLegalBoard() {
  // Every path must release this lock once. After a successful shuffle the view gets UnLockScene()
  // as a callback, so this function returns with the release left to it. On failure the lock is
  // released here, before the fail event and the change to GameOver.
  _parent->LockScene();
  if (RePlaceNode::GetLegalReplace(*this)) {
    _parent->ResetIndicates();
    BoardView->PlayReshuffle(_blocks, {_parent.Get(), &PuzzleSceneInstance::UnLockScene});
    return;
  }
  _parent->UnLockScene();
  MarlowFramework::MarlowEventManager::instance()->Raise(GameEndEvent::FailEvent);
  PuzzleGameMain::Instance()->TransitionTo(GameState::GameOver);
}

bool PuzzleBoard::HasMoveOrLegalShuffle() {
  // The shuffle is examined only if the present arrangement offers no switch.
  return PotentialPopGroup::GetPotentialSwitch(*this) || RePlaceNode::CanReshuffleCreateMove(*this);
}

void PuzzleBoard::FinalPop() {
  LevelStore::Make<PuzzlePopGroupFinal>(*this)->Pop();
  // Set after Pop() has returned, so code that Pop() calls directly does not yet see the flag from
  // this call.
  _isDuringFinalPop = true;
}

void PuzzleBoard::ResetFinalPop() { _isDuringFinalPop = false; }

// ---- Cells.

const BlockList& PuzzleBoard::ActiveBlocks() const { return CurrentSubLevel()->Blocks(); }

Link<PuzzleBlockInstance> PuzzleBoard::GetBlock(int index) const {
  // Checks only the range of the index, not the row. On a board 9 wide, CoordToIndex(9, 0) gives
  // 9, which is cell (0, 1). Use the overload with coordinates where x may lie outside the board.
  return index >= 0 && index < std::ssize(_blocks) ? _blocks[index] : nullptr;
}

Ref<GamePuzzleBlock> PuzzleBoard::GetGameBlock(int x, int y) const {
  const PuzzleBlockInstance* block = GetBlock(x, y);
  return block ? block->SceneBlock : nullptr;
}

PuzzleNodeInstance* PuzzleBoard::GetNodeIn(int index) const {
  const PuzzleBlockInstance* block = GetBlock(index);
  return block ? block->StayingNode : nullptr;
}

PuzzleNodeInstance* PuzzleBoard::GetNodeIn(FastVector2Int coord) const {
  const PuzzleBlockInstance* block = GetBlock(coord);
  return block ? block->StayingNode : nullptr;
}

PuzzleBlockInstance* PuzzleBoard::GetNeighbour(Link<const PuzzleBlockInstance> block, int dx, int dy) const {
  // Accepts null and returns null for it, as it does for a neighbour beyond the edge, so lookups
  // can be chained without a test in between.
  return block ? GetBlock(block->Coord.x + dx, block->Coord.y + dy) : nullptr;
}

PuzzleBlockInstance* PuzzleBoard::GetCoordNeighbour(Link<const PuzzleBlockInstance> block, PuzzleDir dir) const {
  return GetNeighbour(block, OffsetOf(dir).x, OffsetOf(dir).y);
}

bool PuzzleBoard::IsCoordActive(int x, int y) const { return ActiveRect().Contains(x, y); }

bool PuzzleBoard::IsCoordActive(FastVector2Int coord) const { return IsCoordActive(coord.x, coord.y); }

BlockList PuzzleBoard::GetActiveNormalBlocks() const { return BlockListHelper::GetActiveNormalBlocks(_blocks); }

BlockList PuzzleBoard::GetActiveItemBlocks(NodeType item) const {
  return BlockListHelper::GetActiveItemBlocks(_blocks, item);
}

PuzzleBoardAllBlockEnumerator PuzzleBoard::GetAllBlockEnumerator() const {
  return PuzzleBoardAllBlockEnumerator(_blocks);
}

PuzzleBoardActiveBlockEnumerator PuzzleBoard::GetActiveBlockEnumerator() const {
  return CurrentSubLevel()->GetBlockEnumrator();
}

void PuzzleBoard::LockBlock(int x, int y) {
  if (PuzzleBlockInstance* block = GetBlock(x, y)) block->Lock(true);
}

void PuzzleBoard::UnLockBlock(int x, int y) {
  if (PuzzleBlockInstance* block = GetBlock(x, y)) block->Lock(false);
}

// A coordinate outside the board counts as not locked. It must be tested first, because GetBlock()
// returns null there.
bool PuzzleBoard::IsLocked(int x, int y) const { return IsCoordValid(x, y) && GetBlock(x, y)->IsLocked(); }

void PuzzleBoard::LockAll() {
  for (PuzzleBlockInstance* block : _blocks) block->Lock(true);
}

void PuzzleBoard::UnLockAll() {
  for (PuzzleBlockInstance* block : _blocks) block->Lock(false);
}

std::string PuzzleBoard::ToString() const {
  std::string text;
  // Row 0 is the bottom row, so counting down prints the board upright.
  for (int y = Height - 1; y >= 0; --y) {
    for (int x = 0; x < Width; ++x) text += CellText(*GetBlock(x, y)) + " ";
    // Cuts the padding at the end of the row: an empty cell, a hole and a generating cell give ".
    // #  v". The search cannot run into earlier rows, because each ends in a line break.
    text.erase(text.find_last_not_of(' ') + 1);
    text += '\n';
  }
  return text;
}

// ---- Regions.

const FastRectInt& PuzzleBoard::ActiveRect() const { return CurrentSubLevel()->Rect; }

std::vector<LevelTarget> PuzzleBoard::GetSubRegionTargets(int index) const {
  return _subLevelList.at(index)->GetTargets();
}

std::vector<LevelTarget> PuzzleBoard::SubTarget() const { return CurrentSubLevel()->GetTargets(); }

void PuzzleBoard::ChangeActiveRect() {
  // With three regions, index 2 is the last: 2 + 1 >= 3, so nothing changes.
  if (_currentSubLevelIndex + 1 >= GetSubRegionCount()) return;
  // Must come before the index changes, because CurrentSubLevel() would then return the new
  // region.
  CurrentSubLevel()->OnDisable();
  // The target handler keeps its own index of the active region. Both must change together, or
  // progress would be counted for a different region from the one being played.
  _target->ActiveSubHandler = ++_currentSubLevelIndex;
  // Reads the targets through the new index, and must run before the loop below, which subtracts
  // from these counters. With a target of 5 water drops and 2 already in view, 3 more may be
  // created.
  PopulateTargetMax();
  CurrentSubLevel()->OnEnable();
  for (PuzzleBlockInstance* block : ActiveBlocks()) {
    IPoppable* drop = block->PuzzleStatuses.Find(PopableElementType::WaterDrop2);
    // Count only water drops that already have a view. The others are counted when their view is created.
    if (drop && Link(drop->AsState())->SceneState) GenerateTarget(GameTargetType::WaterDrop2);
  }
}

bool PuzzleBoard::IsBoardTargetFinish() const { return _target->IsTargetsComplete(); }

bool PuzzleBoard::IsBoardTargetWillComplete() const { return _target->IsTargetsWillComplete(); }

bool PuzzleBoard::IsBoardActiveRectChange() const {
  // Asks the handler of the current region only, whereas the two functions above ask the handler
  // of the whole board.
  return CurrentSubLevel()->TargetHandler()->IsTargetsWillComplete();
}

bool PuzzleBoard::ResponseFor(const PuzzleBlockInstance&) const { return false; }

std::vector<Vector2> PuzzleBoard::GetPositions() const {
  std::vector<Vector2> positions;
  for (const PuzzleBoardSubLevel* region : _subLevelList) positions.push_back(GetPosition(*region));
  return positions;
}

Vector2 PuzzleBoard::GetPosition(const PuzzleBoardSubLevel& subLevel) const {
  // Measures from the middle of the board, in cells: on a board 9 wide and 18 high, a region
  // centred at (4.5, 13.5) gives (0, 4.5).
  Vector2 cells = subLevel.Rect.Center() - Vector2(Width, Height) * 0.5f;
  // If only one end of the region is a row of holes, the visible cells are not in its middle. Corrects that by about
  // half a cell.
  if (subLevel.isTopRowInvalid != subLevel.isBottomRowInvalid) cells.y += subLevel.isTopRowInvalid ? 0.5f : -0.45f;
  return BoardView->GetPosition(cells);
}

// Needs at least one region. With an empty list the index wraps round and at() throws.
Vector2 PuzzleBoard::GetLastPosition() const { return GetPosition(*_subLevelList.at(_subLevelList.size() - 1)); }

Vector2 PuzzleBoard::GetCurPosition() const { return GetPosition(*CurrentSubLevel()); }

// ---- Collectibles.

bool PuzzleBoard::CanDropCollect(int id) const {
  // Each region has its own drop generator, so the answer for an ID can change with the region.
  // The moves left are read afresh for each call.
  return CurrentSubLevel()->DropGenerator.CanDropCollect(id, MovesLeft());
}

void PuzzleBoard::UesDrop(int id) { CurrentSubLevel()->DropGenerator.UseDrop(id, MovesLeft()); }

void PuzzleBoard::DropOut(GameTargetType targetType) {
  if (targetType == GameTargetType::DropCollect) CurrentSubLevel()->DropGenerator.DropCollectDropOut(MovesLeft());
}

bool PuzzleBoard::CanSubLevelAddDropOut(PuzzleNodeInstance& node) const {
  return CurrentSubLevel()->CanAddDropOut(&node);
}

void PuzzleBoard::SublevelAddDropOut(PuzzleNodeInstance& node) { CurrentSubLevel()->AddDropOut(&node); }

// ---- Counters of pieces and targets.

void PuzzleBoard::AddNodeType(NodeType type) {
  // Both counters rise together but are reduced separately. Starting from zero, three calls and
  // one RemoveCurrentNodeType() leave 3 created and 2 on the board.
  ++GeneratedType[type];
  ++CurrentGeneratedType[type];
}

void PuzzleBoard::TryRemoveNodeType(NodeType type) { DecrementIfPresent(GeneratedType, type); }

void PuzzleBoard::RemoveCurrentNodeType(NodeType type) { DecrementIfPresent(CurrentGeneratedType, type); }

int PuzzleBoard::GetNodeTypeCount(NodeType type) const { return GeneratedType.Get(type); }

int PuzzleBoard::GetCurrentNodeTypeCount(NodeType type) const { return CurrentGeneratedType.Get(type); }

void PuzzleBoard::PopulateTargetMax() {
  // Without this, types that were targets only in the previous region would keep their old limits.
  TargetMax.Clear();
  for (const LevelTarget& target : SubTarget()) TargetMax.Set(target.Type, target.Count);
}

void PuzzleBoard::GenerateTarget(GameTargetType type) { DecrementIfPresent(TargetMax, type); }

void PuzzleBoard::AllowOneMoreTarget(GameTargetType type) {
  if (int* count = TargetMax.Find(type)) ++*count;
}

// A type that is no target of the region has no entry, so the default of 1 always allows it. For a
// target of 2, two calls of GenerateTarget() bring the counter to 0 and the answer to false, until
// AllowOneMoreTarget() raises it again.
bool PuzzleBoard::CanGenerateTarget(GameTargetType type) const { return TargetMax.Get(type, 1) > 0; }

std::string PuzzleBoard::ItemTypesToBAString(const std::vector<NodeType>& types) {
  static const Table<NodeType, std::string> codes = {{NodeType::None, "0"},
                                                     {NodeType::All, "1"},
                                                     {NodeType::Area3, "2"},
                                                     {NodeType::HV1, "3"},
                                                     {NodeType::Cross, "4"}};
  std::string text;
  // The separator goes before each code except the first, so None and Area3 give "0;2", and an
  // empty list gives an empty string.
  for (size_t i = 0; i < types.size(); ++i) text += (i > 0 ? ";" : "") + codes.Get(types[i]);
  return text;
}
