/*
 * Chooses the pieces that a cell creates. GenerateStartUpNodeKey() honours the piece set for the
 * cell in the level, while GenerateNodeKey() ignores it and asks either the init set or the
 * `generator` built by ResetDropSetId(). Both return no value if nothing fits. A created piece can
 * wait in `_pendingNode` between PushPendingNode() and PopPendingNode(). Init() must come first,
 * because the other methods use the cell and the sets it stores.
 */
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"

#include "PuzzleDumpInfo.pb.h"
#include "framework/random/TesselRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/drops/GeneratorCreater.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/CellMarkers.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

using MarlowFramework::TesselRandom;

namespace {
bool IsInLastBonus() { return PuzzleGameMain::Instance()->State() == GameState::LastBonus; }
}  // namespace

void PuzzleBlockNodeGenerator::Init(PuzzleBlockInstance& block, const LevelData::DropSet& dropSet,
                                    const LevelData::InitSet& initSet, const LevelData::BlockData& blockData) {
  _ownerBlock = &block;
  _dropSet = &dropSet;
  _defaultDropConfig = &initSet;
  _initProp = blockData.InitProp;
  ResetDropSetId(blockData.DropSetId);
}

void PuzzleBlockNodeGenerator::ResetInitProp(NodeType type, NodeValue value, int hitPoint) {
  // A negative `hitPoint` keeps the former value: 2 stays 2 after a call with -1.
  _initProp = {type, value, hitPoint < 0 ? _initProp.HitPoint : hitPoint};
}

void PuzzleBlockNodeGenerator::ResetDropSetId(int id) {
  _dropSetID = id;
  _dropConfig = _dropSet->GetDropConfig(id);
  // For ID -1, PickNodeKey() uses the init set, but a generating cell still gets a `generator` if
  // there is a configuration, because GetHighlightTypes() asks it.
  bool everAsked = id != -1 || _ownerBlock->Generating;
  if (_dropConfig && everAsked) generator = GeneratorCreater::Create(*_dropConfig, this, *_dropSet);
}

bool PuzzleBlockNodeGenerator::IsInitSpecified() const { return _initProp.IsSpecified(); }

bool PuzzleBlockNodeGenerator::IsPresetGroup() const { return _initProp.IsPreset(); }

bool PuzzleBlockNodeGenerator::IsInitDiscolorBall() const { return _initProp.Type == NodeType::DiscolorBall; }

bool PuzzleBlockNodeGenerator::IsInitJigsawPiece() const { return _initProp.Type == NodeType::JigsawPiece; }

std::optional<NodeKey> PuzzleBlockNodeGenerator::GenerateNodeKey(
    const std::vector<NodeInitProp>& notAcceptablePropList) {
  // The states of both random sources are saved first and put back if no key is found. So failed
  // attempts, however many, do not change which pieces come later.
  Puzzle::RandomInfo game = TesselRandom::GetRandomState();
  Puzzle::RandomInfo nodes = NodeFactory::GetRandomState();
  std::optional<NodeKey> key = PickNodeKey(notAcceptablePropList);
  if (!key) {
    TesselRandom::InitState(game.seed(), game.lastvalue());
    NodeFactory::InitState(nodes.seed(), nodes.lastvalue());
  }
  return key;
}

std::optional<NodeKey> PuzzleBlockNodeGenerator::PickNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList) {
  // The last bonus bypasses `generator` even if the cell has a drop set. Only this branch respects
  // `notAcceptablePropList`, since `generator` does not receive it.
  if (IsInLastBonus() || _dropSetID == -1) return GenerateDefaultNodeKey(notAcceptablePropList, nullptr, true);
  if (generator) return generator->GenerateNodeKey();
  // exchange() returns the old flag, so the error is logged once per object and not again at each
  // attempt.
  if (!std::exchange(_missingSetLogged, true))
    Log::Error("[Puzzle] The generator at {0} has no drop set {1}", _ownerBlock->Coord.ToString(), _dropSetID);
  return std::nullopt;
}

std::optional<NodeKey> PuzzleBlockNodeGenerator::GenerateStartUpNodeKey(
    const std::vector<NodeInitProp>& notAcceptablePropList, bool derive, const PlacedColours* placedNodeDic) {
  if (_initProp.Type == NodeType::None) return std::nullopt;
  if (_initProp.IsSpecified()) {
    // If the fixed piece is excluded, there is no key at all. No random piece replaces it.
    if (std::ranges::count(notAcceptablePropList, _initProp)) return std::nullopt;
    return NodeKey(_initProp);
  }
  std::optional<NodeKey> key = GenerateDefaultNodeKey(notAcceptablePropList, placedNodeDic, false);
  // Only the type is overwritten, so the rest of the key stays as it was picked at random.
  if (key && derive && !_initProp.IsPreset()) key->Prop.Type = _initProp.Type;
  return key;
}

std::optional<NodeKey> PuzzleBlockNodeGenerator::GenerateDefaultNodeKey(
    const std::vector<NodeInitProp>& notAcceptablePropList, const PlacedColours* placedNodeDic, bool bUseDynamic) {
  // In the last bonus, the init set of the level, the placed colours and `bUseDynamic` have no
  // effect.
  const LevelData::DropProp* prop =
      IsInLastBonus()
          ? NodeFactory::GetRandomProp(LevelData::InitSet::sAllNormalNodeList, notAcceptablePropList)
          : NodeFactory::GetRandomProp(_defaultDropConfig->List, notAcceptablePropList, placedNodeDic, bUseDynamic);
  if (!prop) return std::nullopt;
  return prop->GenerateKey();
}

std::vector<NodeInitProp> PuzzleBlockNodeGenerator::GetHighlightTypes() const {
  return generator ? generator->GetHighlightTypes() : std::vector<NodeInitProp>();
}

bool PuzzleBlockNodeGenerator::ShouldGenerateDropCollect(int id) const {
  return _ownerBlock->ParentBoard()->CanDropCollect(id);
}

void PuzzleBlockNodeGenerator::UseDrop(int id) { _ownerBlock->ParentBoard()->UesDrop(id); }

std::vector<BlockList> PuzzleBlockNodeGenerator::GetAllBlocksUnderGenerator() const {
  std::vector<BlockList> paths;
  for (const DroppingPriority& entry : _ownerBlock->DropOutPriority()) {
    PuzzleBlockInstance* first = _ownerBlock->GetCoordNeighbour(entry.Dir());
    // Skips all other priorities, among them the teleports that PuzzleBlockDropNodeFinder::Init()
    // adds as Highest.
    if (entry.Priority() != DropPriorityType::High || !first || first->InvalidBlock) continue;
    // A path that starts outside the region that is being played leads through finished regions. So allow all cells of
    // the board.
    const PuzzleBoard& board = *first->ParentBoard();
    BlockList path = PuzzleBlockInstance::GetDropPath(
        *first, first->IsCurrentBlock() ? board.ActiveBlocks() : board.Blocks(), true, false);
    while (!path.empty() && !path.back()->IsCurrentBlock()) path.pop_back();
    paths.push_back(std::move(path));
  }
  return paths;
}

void PuzzleBlockNodeGenerator::PushPendingNode(PuzzleNodeInstance& node) {
  _pendingNode = &node;
  node.StayingBlock = _ownerBlock;
  if (_ownerBlock->GeneratorBlock) _ownerBlock->GeneratorBlock->OnNodeDropping();
}

// Empties the slot while reading it, so a second call returns null until another piece is pushed.
PuzzleNodeInstance* PuzzleBlockNodeGenerator::PopPendingNode() { return std::exchange(_pendingNode, nullptr); }
