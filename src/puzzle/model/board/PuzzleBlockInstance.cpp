/*
 * Sets a cell up from its level data, answers questions about its layers, walls and neighbours,
 * and exchanges the piece in it. Questions about layers go to PuzzleStatuses, where one layer that
 * refuses makes the answer false. Questions about movement combine the walls of this cell with
 * those of the neighbour, which the board finds from Coord. New pieces take one path:
 * NodeGenerator chooses a key, GenerateSpecificNode() turns it into a piece with a view, and
 * Stay() links piece and cell.
 */
#include "puzzle/model/board/PuzzleBlockInstance.h"

#include "engine/files/text/Text.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

using Layer = PopableElementType;

PuzzleBlockInstance::PuzzleBlockInstance(FastVector2Int coord, const LevelData::BlockData& blockData,
                                         PuzzleBoard& board)
    : Coord(coord),
      Index(board.CoordToIndex(coord)),
      DropNodeFinder(LevelStore::Make<PuzzleBlockDropNodeFinder>()),
      NodeGenerator(LevelStore::Make<PuzzleBlockNodeGenerator>()),
      _parentBoard(&board) {
  // The board must have its DropProp and InitProp before it makes its cells, because the generator
  // receives them here.
  ResetWithData(blockData);
  NodeGenerator->Init(*this, board.DropProp, board.InitProp, blockData);
  DropNodeFinder->Init(*this, blockData);
  PuzzleStatuses.Add(this);
}

void PuzzleBlockInstance::ResetWithData(const LevelData::BlockData& blockData) {
  InvalidBlock = blockData.InvalidBlock;
  CanShuffleBlock = blockData.CanShuffle;
  CanBecomePCorn = blockData.CanBecomePCorn;
  IsBoosterSkip = blockData.IsBoosterSkip;
  Generating = blockData.Generating;
  CanDropCollect = blockData.CanDropCollect;
  PresetGroupID = blockData.PreSetGroupID;
  BlockGroupID = blockData.BlockGroupID;
  EffectState = blockData.EffectState;
  WindGroupID = blockData.WindGroupId;
  JigsawBoardID = blockData.JigsawGroupId;
  blockStatusList = blockData.BlockStatus;
  InitTeleport(blockData);
}

void PuzzleBlockInstance::InitTeleport(const LevelData::BlockData& blockData) {
  if (blockData.TeleType == LevelData::TeleportType::In) TeleportInID = blockData.TeleGroup;
  if (blockData.TeleType == LevelData::TeleportType::Out) TeleportOutID = blockData.TeleGroup;
  // These two fields take precedence over TeleType and TeleGroup, which can set just one of the
  // ids. With TeleType In, TeleGroup 3 and TeleportOutGroup 5, the cell is the entry of teleport 3
  // and the exit of teleport 5.
  if (blockData.TeleportInGroup != -1) TeleportInID = blockData.TeleportInGroup;
  if (blockData.TeleportOutGroup != -1) TeleportOutID = blockData.TeleportOutGroup;
}

void PuzzleBlockInstance::BindBlockView(Ref<GamePuzzleBlock> view) {
  SceneBlock = view;
  view->BlockInstance = this;
}

PopedResult PuzzleBlockInstance::PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) {
  return {PopResult::NotPop};
}

// ---- State and contents.

void PuzzleBlockInstance::Lock(bool flag) { _locks += flag ? 1 : -1; }

bool PuzzleBlockInstance::IsInitSpecified() const { return NodeGenerator->IsInitSpecified(); }

bool PuzzleBlockInstance::IsPresetGroup() const { return NodeGenerator->IsPresetGroup(); }

bool PuzzleBlockInstance::CanColloctNow() const {
  return CanDropCollect && StayingNode && StayingNode->Type == NodeType::DropCollect;
}

bool PuzzleBlockInstance::IsWaterDropStayingBlock() const {
  return (StayingNode && StayingNode->PuzzleStatuses.Contains(Layer::WaterDrop)) ||
         PuzzleStatuses.Contains(Layer::WaterDrop2);
}

bool PuzzleBlockInstance::IsFoodBagStayingBlock() const {
  return StayingNode && StayingNode->PuzzleStatuses.Contains(Layer::FoodBag);
}

bool PuzzleBlockInstance::IsJellyStayingBlock() const { return PuzzleStatuses.Contains(Layer::Jelly); }

bool PuzzleBlockInstance::IsWallPaperStayingBlock() const { return PuzzleStatuses.Contains(Layer::WallPaper); }

bool PuzzleBlockInstance::IsJigsawBoardBlock() const { return PuzzleStatuses.Contains(Layer::JigsawBoard); }

bool PuzzleBlockInstance::IsSpreadingIceBlock() const { return PuzzleStatuses.Contains(Layer::SpreadingIce); }

bool PuzzleBlockInstance::CanSpreadFoam() const {
  return StayingNode && (StayingNode->Type == NodeType::Foam || StayingNode->Type == NodeType::HardFoam);
}

// ---- True if every layer of the cell allows the action.

bool PuzzleBlockInstance::CanAllStatuesDrop() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanDrop));
}

bool PuzzleBlockInstance::CanAllPopableSwitch() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanSwitch));
}

bool PuzzleBlockInstance::CanAllStatusChangeKey() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanChangeKey));
}

bool PuzzleBlockInstance::CanAllStatusCanMatch() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanMatch));
}

bool PuzzleBlockInstance::CanAllStatusSpreadGrass() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanSpreadGrass));
}

bool PuzzleBlockInstance::CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const {
  return PuzzleStatuses.IsAllElementsSatisfied(
      [&](IPoppable& layer) { return !layer.AsState() || layer.AsState()->CanPopNeighbour(popMethod); });
}

bool PuzzleBlockInstance::CanAllStatuesSwitch() const { return IsActiveSceneBlock() && CanAllPopableSwitch(); }

bool PuzzleBlockInstance::CanAllStatuesSwitch(PuzzleDir dir) const {
  const PuzzleBlockInstance* other = IsStraight(dir) ? GetCoordNeighbour(dir) : nullptr;
  if (!other) return false;
  // If the neighbour is empty, its own layers aren't asked, but this cell must allow the move.
  // Otherwise the neighbour must allow it, and this cell may instead be empty, so a piece can be
  // swapped into an empty cell from either side.
  if (other->IsEmtpyBlock()) return CanAllStatuesSwitch();
  return other->CanAllStatuesSwitch() && (CanAllStatuesSwitch() || IsEmtpyBlock());
}

bool PuzzleBlockInstance::CanMoveInDir(PuzzleDir dir) const {
  return PuzzleStatuses.IsAllElementsSatisfied([dir](IPoppable& layer) { return layer.CanSwitchInDirection(dir); });
}

bool PuzzleBlockInstance::CanMoveInDir(const PuzzleBlockInstance& other, PuzzleDir dir) const {
  if (IsTeleport(dir)) return true;
  // A wall can belong to either cell, so both are asked: for Down, this cell about Down and the
  // other one about Up.
  if (IsStraight(dir) || dir == PuzzleDir::None)
    return CanMoveInDir(dir) && other.CanMoveInDir(PuzzleDirUtility::GetOppositeDir(dir));
  // Directions without an offset stop here, because CanMoveDiagonally() would read an offset of
  // zero as Up and Right.
  return OffsetOf(dir) != FastVector2Int::Zero && CanMoveDiagonally(other, dir);
}

// A piece can move diagonally if it could also move in two straight steps, over one of the two corner cells. If neither
// corner is a playable cell, the diagonal move is always possible.
bool PuzzleBlockInstance::CanMoveDiagonally(const PuzzleBlockInstance& other, PuzzleDir dir) const {
  // For DownLeft, with the offset (-1, -1), this gives Left and Down. The loop then tries Down
  // followed by Left over the cell below, and Left followed by Down over the cell on the left.
  PuzzleDir sideways = OffsetOf(dir).x < 0 ? PuzzleDir::Left : PuzzleDir::Right;
  PuzzleDir upright = OffsetOf(dir).y < 0 ? PuzzleDir::Down : PuzzleDir::Up;
  bool hasCorner = false;
  for (auto [first, second] : {std::pair(upright, sideways), std::pair(sideways, upright)}) {
    const PuzzleBlockInstance* corner = GetCoordNeighbour(first);
    // A corner off the board, a hole or a generator offers no route, but doesn't count as an
    // obstacle either.
    if (!corner || !corner->IsSceneBlock()) continue;
    if (CanMoveInDir(*corner, first) && corner->CanMoveInDir(other, second)) return true;
    // This corner is playable, but a wall cuts the route over it. Unless the other corner offers a
    // route, the move is refused.
    hasCorner = true;
  }
  return !hasCorner;
}

// ---- Neighbours.

PuzzleBlockInstance* PuzzleBlockInstance::GetCoordNeighbour(PuzzleDir dir) const {
  return _parentBoard->GetBlock(Coord + OffsetOf(dir));
}

bool PuzzleBlockInstance::IsNeighbourBlock(const PuzzleBlockInstance& block) const {
  FastVector2Int way = block.Coord - Coord;
  // The steps along both axes add up: (0, 1) gives 1 and is a neighbour, (1, 1) gives 2 and isn't.
  // The cell itself gives 0.
  return std::abs(way.x) + std::abs(way.y) == 1;
}

bool PuzzleBlockInstance::IsNeighbourBlockInExchangeGlove(const PuzzleBlockInstance& block) const {
  FastVector2Int way = block.Coord - Coord;
  // The larger of the two distances counts, so the diagonal (1, 1) gives 1 and is a neighbour too,
  // while (2, 0) isn't.
  return std::max(std::abs(way.x), std::abs(way.y)) == 1;
}

BlockList PuzzleBlockInstance::GetActiveNeighbours(bool bNeedReachable) const {
  BlockList found;
  found.reserve(std::size(StraightDirs));
  for (PuzzleDir dir : StraightDirs) {
    PuzzleBlockInstance* other = GetCoordNeighbour(dir);
    if (other && other->IsCurrentBlock() && (!bNeedReachable || CanMoveInDir(*other, dir))) found.push_back(other);
  }
  return found;
}

BlockList PuzzleBlockInstance::GetActiveNeighboursInExchangeGlove() const {
  BlockList found;
  for (PuzzleDir dir : Dir) {
    PuzzleBlockInstance* other = GetCoordNeighbour(dir);
    if (other && other->IsActiveSceneBlock()) found.push_back(other);
  }
  return found;
}

BlockList PuzzleBlockInstance::GetNeighbourSameTypeBlocks(const Callback<bool(PuzzleBlockInstance*)>& isSame) const {
  BlockList found;
  for (PuzzleDir dir : StraightDirs) {
    PuzzleBlockInstance* other = GetCoordNeighbour(dir);
    if (other && isSame(other) && CanMoveInDir(*other, dir)) found.push_back(other);
  }
  return found;
}

// ---- The piece in the cell.

void PuzzleBlockInstance::Stay(PuzzleNodeInstance& node) {
  // Both sides of the link are set here. A cell in which the piece stood before keeps pointing to
  // it until Leave() is called there.
  StayingNode = &node;
  node.StayingBlock = this;
}

void PuzzleBlockInstance::Leave() { StayingNode = nullptr; }

void PuzzleBlockInstance::Leave(const PuzzleNodeInstance* node) {
  if (StayingNode == node) Leave();
}

PuzzleNodeInstance* PuzzleBlockInstance::GenerateSpecificNode(const std::optional<NodeKey>& key) {
  PuzzleNodeInstance* node = key ? NodeFactory::CreateNodeInstance(*key, *this) : nullptr;
  // A piece exists only if there was a key, so reading the key is valid here. The view is made by
  // SceneBlock, so BindBlockView() must have run before.
  if (node) SceneBlock->CreateGameNode(*node, *key);
  return node;
}

void PuzzleBlockInstance::TryGenerateNode(const NodeKey& key, bool disappearSilently) {
  // The test comes before the removal, so a refused key leaves the old piece in place.
  if (NodeFactory::NeedsParts(key.Prop.Type))
    return Log::Error("[Puzzle] {0} covers several cells, and cannot be put into {1}", ToText(key.Prop.Type),
                      Coord.ToString());
  if (StayingNode && key.Force) {
    if (disappearSilently)
      StayingNode->Die();
    else
      StayingNode->Disappear();
  }
  // This covers a piece that may stay because Force isn't set, and also one that is still in the
  // cell after Die() or Disappear().
  if (StayingNode) return;
  if (PuzzleNodeInstance* node = GenerateSpecificNode(key)) {
    Stay(*node);
    node->DoIdle();
  }
}

PuzzleNodeInstance* PuzzleBlockInstance::ExecuteKey(NodeKey key, bool disappearSilencely) {
  key.Force = true;
  TryGenerateNode(key, disappearSilencely);
  return StayingNode;
}

PuzzleNodeInstance* PuzzleBlockInstance::GenerateStartUpNode(const std::vector<NodeInitProp>& notAcceptablePropList,
                                                             const PlacedColours* placedNodeDic) {
  // Without a key from the generator the result is null. The piece isn't in the cell yet; the
  // caller has to pass it to Stay().
  return GenerateSpecificNode(NodeGenerator->GenerateStartUpNodeKey(notAcceptablePropList, true, placedNodeDic));
}

PuzzleNodeInstance* PuzzleBlockInstance::GenerateNewNode(const std::vector<NodeInitProp>& notAcceptablePropList) {
  return GenerateSpecificNode(NodeGenerator->GenerateNodeKey(notAcceptablePropList));
}
