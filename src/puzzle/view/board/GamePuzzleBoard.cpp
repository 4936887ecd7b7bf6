#include "puzzle/view/board/GamePuzzleBoard.h"

#include "content/scripts/LuaManager.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"
#include "services/audio/WwiseAudioManager.h"
#include "services/reports/SensorsAnalysisManager.h"

namespace {
bool FliesInReshuffle(const PuzzleBlockInstance* block) {
  const PuzzleNodeInstance* node = block->StayingNode;
  return node && node->IsNormalNode() && node->CanAllPopableSwitch() && block->CanAllStatuesSwitch();
}
}  // namespace

Ref<GamePuzzleBoard> GamePuzzleBoard::CreateBoardView(Ref<GamePuzzleScene> scene) {
  // TODO: drawn, a copy of "Puzzle/BoardRoot"
  Ref<GamePuzzleBoard> view = SceneObject::Make("BoardRoot", scene->BoardGroupRoot->Object())->Add<GamePuzzleBoard>();
  view->GridRoot = view->Object();
  return view;
}

void GamePuzzleBoard::Init(const GameLevelData&) {
  // TODO: drawn, each layer is a rectangle, and those with a sorting order have a canvas
  for (const char* name : {PAN_LAYER, BLOCK_LAYER, BLOCK_STATUS_LAYER, BLOCK_UPPER_LAYER, NODE_BELOW_LAYER, NODE_LAYER,
                           NODE_UPPER_LAYER, TUTORIAL_LAYER})
    _gridRootDic.Set(name, SceneObject::Make(name, GridRoot));
  Place()->SetLocalPosition({});
}

void GamePuzzleBoard::InitBlocks(const BlockList& blocks, int width, int height) {
  Ref<SceneObject> layer = GetGridLayer(BLOCK_LAYER);
  Vector2 middle = Vector2(width - 1, height - 1) * 0.5f;
  for (PuzzleBlockInstance* block : blocks) {
    // TODO: drawn, a copy of "Puzzle/PuzzleBlock"
    Ref<GamePuzzleBlock> view = SceneObject::Make("PuzzleBlock", layer)->Add<GamePuzzleBlock>();
    view->Centre = (Vector2(block->Coord.x, block->Coord.y) - middle) * CellSize;
    view->Place()->SetLocalPosition(view->Centre);
    block->BindBlockView(view);
  }
}

void GamePuzzleBoard::InitDropCollect(const BlockList&) {}  // TODO: the marks of the exits

void GamePuzzleBoard::InitTeleport(const BlockList&) {}  // TODO: the two ends of each teleport

void GamePuzzleBoard::InitGenerator(const BlockList&) {}  // TODO: the boxes

void GamePuzzleBoard::InitPans(const BlockList&, int, int) {}  // TODO: the floor

void GamePuzzleBoard::Reset() { Object()->DestroyNow(); }

void GamePuzzleBoard::SetPosition(Vector2 offset) { Place()->SetLocalPosition(offset * CellSize); }

Vector2 GamePuzzleBoard::GetPosition(Vector2 cells) const {
  return Vector2(Place()->LocalPosition()) + cells * CellSize;
}

Ref<SceneObject> GamePuzzleBoard::GetGridLayer(const std::string& name) const { return _gridRootDic.Get(name); }

int GamePuzzleBoard::GetSortLayer(const std::string& name) {
  return name == NODE_UPPER_LAYER ? 60 : name == NODE_LAYER ? 1 : 0;
}

void GamePuzzleBoard::SetNodeToNodeLayer(GamePuzzleNode& node) {
  Ref<SceneObject> layer = GetGridLayer(NODE_LAYER);
  if (node.Object()->Parent() != layer) node.Object()->SetParent(layer, Keep::World);
  node.SetPositionZ();
}

void GamePuzzleBoard::PlayReshuffle(const BlockList& blocks, Callback<void()> onComplete) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::ReshuffleAppear);
  if (!PuzzleViews::Silent) Tessel::Lua::LuaManager::OpenLuaPanel("PanelReshuffle");
  SensorsAnalysisManager::Instance()->LevelNoMoves();
  const SwitchConfiguration& times = *SwitchConfiguration::Instance();
  float seconds = times.ReShufflePanelTime;
  if (std::ranges::any_of(blocks, FliesInReshuffle))
    seconds += times.ReShuffleInTime + times.ReShuffleWaitTime + times.ReShuffleOutTime;
  // TODO: the vortex, and the flights into it and out again
  PuzzleViews::After(seconds, [view = Ref(this), blocks, onComplete] {
    if (view) view->ResetNodeLayer(blocks);
    onComplete();
  });
}

void GamePuzzleBoard::ResetNodeLayer(const BlockList& blocks) {
  for (const PuzzleBlockInstance* block : blocks) {
    const PuzzleNodeInstance* node = block->StayingNode;
    if (!node || !node->IsNormalNode()) continue;
    node->SceneNode->SetRow();
    node->SceneNode->SnapToBlock();
  }
}
