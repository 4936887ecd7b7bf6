/*
 * Builds a board from level data, either fresh with Init() or with the layers, targets and pieces
 * of a save with InitWithPresetData(). Both start with BuildCells(), because the later steps go
 * through _blocks and the regions. Then come the layers of the cells, the targets and the pieces.
 * A timer starts the second stage, PostInit(), which makes the views of the layers and refreshes
 * the pieces. The view can be gone by then, so this stage checks BoardView first. Cherries, music
 * boxes and the drop sets of surprise boxes are drawn while the cells are built, before the pieces
 * exist.
 */
#include "puzzle/model/board/PuzzleBoard.h"
#include "framework/random/TesselRandom.h"
#include "framework/timers/FrameLogicTimer.h"
#include "player/UserInfoManager.h"
#include "puzzle/elements/covers/JigsawBoardManager.h"
#include "puzzle/elements/covers/PopsicleGenerator.h"
#include "puzzle/elements/covers/WallPaperManager.h"
#include "puzzle/elements/large/PopCornManager.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/elements/layers/PopableStatusFactory.h"
#include "puzzle/elements/planes/PlaneTargetConfiguration.h"
#include "puzzle/elements/spreading/SpreadingIceManager.h"
#include "puzzle/elements/thrown/PaintDropManager.h"
#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoardSubLevel.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/layers/BlockPuzzleState.h"
#include "puzzle/model/layers/NodePuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/InitNodes.h"
#include "puzzle/play/drops/DifficultyControler.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GameNodeExtraView.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

using MarlowFramework::TesselRandom;

namespace {

constexpr float PostInitDelay = 0.05f;

Ref<GamePuzzleState> CreateLayerView(const PuzzleState& layer) {
  return PopableStatusFactory::CreateGamePopable(layer.PopableType(), NodeValue::None);
}

}  // namespace

PuzzleBoard::PuzzleBoard()
    : _panStateManager(LevelStore::Make<::PanStateManager>()),
      _nodeHolder(LevelStore::Make<PuzzleNodeHolder>()),
      _target(LevelStore::Make<PuzzleTargetHandler>()),
      _wallPaperManager(LevelStore::Make<WallPaperManager>()),
      _jigsawBoardManager(LevelStore::Make<JigsawBoardManager>()),
      _spreadingIceManager(LevelStore::Make<SpreadingIceManager>()),
      _paintDropManager(LevelStore::Make<PaintDropManager>()),
      _popCornManager(LevelStore::Make<PopCornManager>()) {
  LevelRandom::Get();
}

void PuzzleBoard::Init(PuzzleSceneInstance& scene, GameLevelData& boardData, bool useCommon, int boostLimit,
                       bool usePreset) {
  BuildCells(scene, boardData);
  InitBlockStatus();
  InitTarget();
  InitNodeView(useCommon, boostLimit, usePreset);
  // The pieces must be in their cells by now, because their layers are attached to StayingNode.
  InitNodeStatus();
  InitPlaneDifficult();
  FrameLogicTimer::Instance()->StartTimer(PostInitDelay, {this, &PuzzleBoard::PostInit});
}

void PuzzleBoard::InitWithPresetData(PuzzleSceneInstance& scene, GameLevelData& boardData, const SavedBoard& boardInfo,
                                     Callback<void()> callBack) {
  BuildCells(scene, boardData);
  LoadBlockStatus(boardInfo);
  LoadTarget(boardInfo);
  LoadNodes(boardInfo);
  InitPlaneDifficult();
  // Repeats the region changes from the start: an index of 2 needs two calls, and 0 leaves the
  // first region active.
  for (int region = 0; region < boardInfo.SubRegionIndex; ++region) ChangeActiveRect();
  FrameLogicTimer::Instance()->StartTimer(PostInitDelay, [board = Ref(this), callBack] {
    if (!board || !board->BoardView) return;  // another save was loaded during the delay
    board->PostInitWithPreset();
    callBack();
  });
}

void PuzzleBoard::ResetBoard() {
  if (BoardView) BoardView->Reset();
  _nodeHolder->Destroy();
}

// ---- Cells.

void PuzzleBoard::BuildCells(PuzzleSceneInstance& scene, GameLevelData& boardData) {
  _parent = &scene;
  _data = &boardData;
  // This writes the default set into the level data, so it must run before DropProp is taken from
  // DropSet below.
  InitDefaultProp();
  Width = boardData.Width;
  Height = boardData.Height;
  InitProp = DifficultyControler::GetControlInitSet(boardData.InitSet, boardData.DropControl,
                                                    Tessel::Construct::UserInfoManager::Instance()->Info.FailedTime);
  // Colours with a weight of zero don't count: the weights 1, 0 and 2 give 2.
  _defaultColorCount = std::ranges::count_if(InitProp.List, [](const LevelData::DropProp& colour) {
    return colour.ForceWeight > std::numeric_limits<float>::denorm_min();
  });
  DropProp = boardData.DropSet;
  Limits = boardData.DropLimit;
  Offset = boardData.Offset;
  _panStateManager->Init(*this);
  _popCornManager->Init(*this);
  // InitBlocks() passes the cells to the regions and to the view, so both must exist first.
  CreateSubLevel();
  CreateView();
  InitBlocks();
  // The code below needs at least one cell.
  if (_blocks.empty()) throw std::runtime_error("the board has no cells");
  // The links have to exist before the drop directions are collected, because they change what
  // GetDropLogicNeighbour() returns.
  InitTeleport();
  InitBlockDropPriority();
}

void PuzzleBoard::InitDefaultProp() {
  // The assignment starts with an empty list, so building again from the same level data doesn't
  // add the colours twice.
  LevelData::DropSetConfig& set = _data->DropSet.DefaultDropSet = {.Id = -1};
  for (const LevelData::DropProp& colour : _data->InitSet.List)
    set.DropList.push_back({.Type = LevelData::DropSetSubType::Node, .ProbilityData = colour});
}

void PuzzleBoard::CreateSubLevel() {
  for (const SubLevelData& region : _data->SubLevelDatas)
    _subLevelList.emplace_back(LevelStore::Make<PuzzleBoardSubLevel>())->Init(*_data, region);
}

void PuzzleBoard::CreateView() {
  BoardView = GamePuzzleBoard::CreateBoardView(_parent->SceneView());
  BoardView->Init(*_data);
}

void PuzzleBoard::InitBlocks() {
  // Cells are stored by index, and at() throws if the level data has fewer than Width * Height
  // entries.
  for (int i = 0; i < Width * Height; ++i)
    _blocks.push_back(LevelStore::Make<PuzzleBlockInstance>(IndexToCoord(i), _data->PuzzleBlocks.at(i), *this));
  // Changes the start values in the generators, so it needs all cells, and must run before
  // InitNodeView() makes the pieces.
  PlaceRandomNodes();
  BoardView->InitBlocks(_blocks, Width, Height);
  for (PuzzleBoardSubLevel* region : _subLevelList) region->InitBlocks(*this);
  CurrentSubLevel()->OnEnable();
}

void PuzzleBoard::PlaceRandomNodes() {
  Table<int, BlockList> jellies, musicBoxes, surpriseBoxes;
  for (PuzzleBlockInstance* block : _blocks) {
    const LevelData::BlockData& cell = _data->PuzzleBlocks.at(block->Index);
    bool jelly = std::ranges::count(cell.BlockStatus, PopableElementType::Jelly, &PopableElementConfig::Type);
    if (cell.PreSetGroupID > 0 && jelly) jellies[cell.PreSetGroupID].push_back(block);
    if (cell.NodeGroupID > 0 && cell.InitProp.Type == NodeType::MusicBoxEmpty)
      musicBoxes[cell.NodeGroupID].push_back(block);
    if (cell.PreSetGroupID > 0 && cell.InitProp.Type == NodeType::SurpriseBox)
      surpriseBoxes[cell.PreSetGroupID].push_back(block);
  }
  // x is the group and y the number of pieces: (2, 3) makes cherries the start pieces of three
  // random jelly cells of group 2. A second entry for the same group chooses among the cells that
  // are left.
  for (Vector2 entry : _data->RandomCherryCount)
    GenerateRandomNode(jellies[ToInt(entry.x)], ToInt(entry.y), NodeType::Cherry, NodeValue::None, 0);
  for (Vector2 entry : _data->RandomMusicCount)
    GenerateRandomNode(musicBoxes[ToInt(entry.x)], ToInt(entry.y), NodeType::MusicBox, NodeValue::None, -1);
  for (const GameLevelData::SurpriseBoxConfig& entry : _data->RandomSurpriseBoxCount)
    if (const BlockList* group = surpriseBoxes.Find(entry.ConfigId)) ResetDropSetIds(*group, entry.DropSetIds);
}

void PuzzleBoard::GenerateRandomNode(BlockList& blocks, int count, NodeType type, NodeValue value, int hitPoint) {
  // Take() removes the cell it returns, so no cell is drawn twice. With a count of 5 and 3 cells,
  // the loop ends after 3.
  for (; count > 0 && !blocks.empty(); --count)
    TesselRandom::Take(blocks)->NodeGenerator->ResetInitProp(type, value, hitPoint);
}

void PuzzleBoard::ResetDropSetIds(const BlockList& blocks, std::vector<int> ids) {
  // With too few ids, the last boxes keep the drop set they already have.
  if (ids.size() < blocks.size())
    Log::Error("[Puzzle] {0} surprise boxes share only {1} drop sets", blocks.size(), ids.size());
  for (size_t k = 0; !ids.empty(); ++k) {
    // Draw all ids, even if there are fewer surprise boxes: the number of random draws affects later random choices.
    int id = TesselRandom::Take(ids);
    // With 2 boxes and the ids 7, 8 and 9, the third draw has no box and is dropped.
    if (k < blocks.size()) blocks[k]->NodeGenerator->ResetDropSetId(id);
  }
}

void PuzzleBoard::InitTeleport() {
  Table<int, PuzzleBlockInstance*> entries;
  // The entries are collected first, because an exit can come before its entry in _blocks.
  for (PuzzleBlockInstance* block : _blocks)
    if (block->TeleportInID != -1) entries.Add(block->TeleportInID, block);
  for (PuzzleBlockInstance* exit : _blocks) {
    // Cells that are no exit look up -1, which is never a key in the table, so they are skipped
    // like exits without an entry.
    PuzzleBlockInstance* entry = entries.Get(exit->TeleportOutID);
    if (!entry) continue;
    // Each end learns about the other, so GetDropLogicNeighbour() works from the exit with
    // TeleportFrom and from the entry with TeleportTo.
    exit->AddLogicNeighbour(*entry, PuzzleDir::TeleportFrom);
    entry->AddLogicNeighbour(*exit, PuzzleDir::TeleportTo);
  }
}

void PuzzleBoard::InitBlockDropPriority() {
  for (PuzzleBlockInstance* block : _blocks) block->InitDropOutPriority();
  for (PuzzleBlockInstance* block : _blocks) block->SortPriority();
  BoardView->InitDropCollect(_blocks);
  BoardView->InitTeleport(_blocks);
  BoardView->InitGenerator(_blocks);
}

// ---- Layers, targets and pieces.

void PuzzleBoard::InitBlockStatus() {
  // The manager collects ids while the layers are added, so it is emptied before the loop and
  // sorted after it.
  _jigsawBoardManager->ClearAll();
  for (PuzzleBlockInstance* block : _blocks) AddBlockStatus(*block, block->blockStatusList);
  _jigsawBoardManager->SortIds();
  PopsicleGenerator::GenerateExtraSubPopsicle(*this, _data->RandomPopsicleSizeList);
}

void PuzzleBoard::LoadBlockStatus(const SavedBoard& boardInfo) {
  _jigsawBoardManager->ClearAll();
  for (PuzzleBlockInstance* block : _blocks) {
    const std::vector<PopableElementConfig>& layers = boardInfo.Blocks.at(block->Index).Layers;
    auto hidden = std::ranges::find(layers, PopableElementType::Hidden, &PopableElementConfig::Type);
    // In a save, the group id of the cell is in the Param of its Hidden layer. It replaces the id
    // from the level data before the layers are made.
    if (hidden != layers.end()) block->BlockGroupID = hidden->Param;
    AddBlockStatus(*block, layers);
  }
  _jigsawBoardManager->SortIds();
}

void PuzzleBoard::AddBlockStatus(PuzzleBlockInstance& block, const std::vector<PopableElementConfig>& configs) {
  for (const PopableElementConfig& config : configs) {
    BlockPuzzleState* layer = PopableStatusFactory::CreatePopable(config, block);
    // A layer that the list doesn't accept isn't passed on to the jigsaw manager.
    if (block.PuzzleStatuses.Add(layer)) _jigsawBoardManager->AddState(*layer, block);
  }
}

void PuzzleBoard::InitTarget() {
  _target->Init({}, *this);
  for (PuzzleBoardSubLevel* region : _subLevelList) {
    region->InitTarget();
    _target->AddSubTargetHandler(*region->TargetHandler());
  }
  PopulateTargetMax();
}

void PuzzleBoard::LoadTarget(const SavedBoard& boardInfo) {
  _target->Init({}, *this);
  for (int i = 0; i < GetSubRegionCount(); ++i) {
    _subLevelList[i]->LoadTarget(boardInfo.LeftTargets.at(i));
    _target->AddSubTargetHandler(*_subLevelList[i]->TargetHandler());
  }
  PopulateTargetMax();
}

void PuzzleBoard::InitNodeView(bool useCommon, int boostLimit, bool usePreset) {
  std::vector<NodeType> items{NodeType::None};
  if (usePreset) {
    PuzzleGameLevel& level = *PuzzleGameMain::Instance()->Level;
    items = DifficultyControler::GetLevelControlItemTypes(_data->ItemControl, useCommon, boostLimit);
    level.LevelPreset = ItemTypesToBAString(items);
    level.CommonPreset = "0";
    // The common control is used only if the level control yields "0", so at most one of the two
    // presets differs from "0".
    if (level.LevelPreset == "0") {
      items = DifficultyControler::GetCommonControlItemTypes(_data->ItemControl, useCommon, boostLimit);
      level.CommonPreset = ItemTypesToBAString(items);
    }
  }
  InitNodes::GenerateNodes(*this, items);
}

void PuzzleBoard::LoadNodes(const SavedBoard& boardInfo) {
  for (PuzzleBlockInstance* block : _blocks) {
    // Holes get no piece. A cell whose saved key is empty gets none either, because
    // GenerateSpecificNode() returns null.
    if (block->InvalidBlock) continue;
    if (PuzzleNodeInstance* node = block->GenerateSpecificNode(boardInfo.Blocks.at(block->Index).Node))
      block->Stay(*node);
  }
  // Bars cover two cells, so these two steps wait until all pieces are in place.
  PopCornManager::ClearDuplicateHitPoints(_blocks);
  PopCornManager::JoinSavedBars(_blocks);
}

void PuzzleBoard::InitNodeStatus() {
  for (const PuzzleBlockInstance* block : _blocks) {
    PuzzleNodeInstance* node = block->StayingNode;
    if (!node) continue;
    // AddBlockStatus() has used the same list for the cell; here the factory gets the piece as the
    // owner.
    for (const PopableElementConfig& config : block->blockStatusList)
      node->PuzzleStatuses.Add(PopableStatusFactory::CreatePopable(config, *node));
  }
}

void PuzzleBoard::InitPlaneDifficult() {
  PlaneTargetConfiguration::Instance()->SetDifficultID(DifficultyControler::GetPlaneDifficultID(_data->PlaneControl));
}

// ---- The second part of the setup. It runs PostInitDelay seconds after the first part.

void PuzzleBoard::PostInit() {
  if (!BoardView) return;  // a save was loaded meanwhile, and has replaced this board
  BoardView->InitPans(_blocks, Width, Height);
  InitNodeExtraView();
  PostInitBlockStatus();
  for (PuzzleBoardSubLevel* region : _subLevelList) region->InitGenerator();
  ForEachNode(_blocks, &PuzzleNodeInstance::PostRefresh);
}

void PuzzleBoard::PostInitWithPreset() { PostInit(); }

void PuzzleBoard::InitNodeExtraView() {
  _nodeHolder->InitNodeView(*this);
  _spreadingIceManager->Init(_blocks);
  GameNodeExtraView::InitCrackerLine(*this);
}

// Creates the views of the layers in drawing order. Layers that were requested in their piece's NodeKey already have
// views.
void PuzzleBoard::PostInitBlockStatus() {
  // y grows upwards, so the views are made from the bottom row up, and from right to left within a
  // row.
  for (int y = 0; y < Height; ++y) {
    for (int x = Width - 1; x >= 0; --x) {
      PuzzleBlockInstance& block = *GetBlock(x, y);
      // The cast yields null for elements that aren't cell layers, so these are skipped.
      for (IPoppable* layer : block.PuzzleStatuses)
        if (auto* state = dynamic_cast<BlockPuzzleState*>(layer->AsState()))
          state->InitGameState(CreateLayerView(*state), block, false);
      if (!block.StayingNode) continue;
      for (IPoppable* layer : block.StayingNode->PuzzleStatuses)
        if (auto* state = dynamic_cast<NodePuzzleState*>(layer->AsState()); state && !state->SceneState)
          state->InitGameState(CreateLayerView(*state), *block.StayingNode, 0);
    }
  }
  PopsicleGenerator::GeneratePopsicle(_blocks);
}
