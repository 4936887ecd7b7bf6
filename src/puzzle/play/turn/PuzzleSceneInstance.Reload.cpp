// Continues a running level from a save.
#include "puzzle/play/turn/PuzzleSceneInstance.h"
#include "PuzzleDumpInfo.pb.h"
#include "framework/MarlowEventManager.h"
#include "framework/random/TesselRandom.h"
#include "puzzle/elements/wind/WindAlongDropPathEffect.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleScene.h"

namespace {

bool CanRestore(const Puzzle::BoardInfo& saved, const GameLevelData& board) {
  auto hasKnownColour = [](const Puzzle::BlockInfo& cell) {
    auto node = PuzzleDumpCollector::RecoverNode(cell);
    return !node || node->Prop.Value < NodeValue::Count;
  };
  return saved.blocks_size() >= std::ssize(board.PuzzleBlocks) &&
         saved.subregions_size() >= std::ssize(board.SubLevelDatas) && saved.subregionindex() >= 0 &&
         saved.subregionindex() < std::ssize(board.SubLevelDatas) &&
         std::ranges::all_of(saved.blocks(), hasKnownColour);
}

/// True if the save has all boards, cells and regions of the level. A save can come from outside, and its data is
/// accessed by index.
bool CanRestore(const Puzzle::PuzzleGameFullInfo& saved, const GameData& level) {
  int boards = std::ssize(level.Boards);
  if (saved.boards_size() < boards || saved.boardindex() < 0 || saved.boardindex() >= boards) return false;
  for (int index = 0; index < boards; ++index)
    if (!CanRestore(saved.boards(index), level.Boards[index])) return false;
  return true;
}

SavedBoard DecodeSavedBoard(const Puzzle::BoardInfo& saved) {
  SavedBoard board{.SubRegionIndex = saved.subregionindex()};
  for (const auto& cell : saved.blocks())
    board.Blocks.push_back({PuzzleDumpCollector::RecoverBlockStatus(cell), PuzzleDumpCollector::RecoverNode(cell)});
  for (const auto& region : saved.subregions())
    board.LeftTargets.push_back(PuzzleDumpCollector::RecoverTargets(region));
  return board;
}

}  // namespace

void PuzzleSceneInstance::ReloadScene(const Puzzle::PuzzleGameFullInfo& info) {
  if (!_data || !CanRestore(info, *_data)) {
    Log::Error("[ReloadScene] The save does not fit this level");
    return;
  }
  ResetBoards();
  WindAlongDropPathEffect::ClearWindConfig();
  _callBackCount = std::ssize(_data->Boards);
  for (GameLevelData& boardData : _data->Boards) {
    SavedBoard saved = DecodeSavedBoard(info.boards(std::ssize(_boards)));
    _boards.push_back(LevelStore::Make<PuzzleBoard>());
    _boards.back()->InitWithPresetData(*this, boardData, saved, {this, &PuzzleSceneInstance::ActionCallBack});
  }
  _currentBoardIndex = info.boardindex();
  InitTargets();
  _sceneView->ReloadScene(_boards);
  PuzzleGameMain::Instance()->SetMoveStep(info.leftmovestep());
  MarlowFramework::TesselRandom::InitState(info.randomcondition().seed(), info.randomcondition().lastvalue());
  NodeFactory::InitState(info.noderandom().seed(), info.noderandom().lastvalue());
  CheckTargetState();
}

void PuzzleSceneInstance::ActionCallBack() {
  if (--_callBackCount == 0 && !IsLocked()) MarlowFramework::MarlowEventManager::instance()->Raise(GameIdleEvent());
}
