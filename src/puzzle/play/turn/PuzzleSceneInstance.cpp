#include "puzzle/play/turn/PuzzleSceneInstance.h"

#include "puzzle/elements/covers/JigsawBoardManager.h"
#include "puzzle/elements/covers/PopsicleGenerator.h"
#include "puzzle/elements/planes/PlaneEventManager.h"
#include "puzzle/elements/planes/PlaneUtility.h"
#include "puzzle/elements/powers/PuzzlePowerManager.h"
#include "puzzle/elements/thrown/PaintDropManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/PuzzleAudioLogicHandler.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePopGroupWallPaper.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/play/turn/PuzzleSceneFSM.h"
#include "puzzle/play/turn/PuzzleSceneIndicate.h"
#include "puzzle/view/board/GamePuzzleScene.h"

using Turn = PuzzleSceneFSM::StateUniqueId;

PuzzleSceneInstance::PuzzleSceneInstance()
    : _puzzleItemMag(std::make_unique<PuzzlePowerManager>()),
      _puzzleBoostMag(std::make_unique<PuzzleBoostManager>()),
      _planeEventMag(std::make_unique<PlaneEventManager>()),
      _indicate(std::make_unique<PuzzleSceneIndicate>()),
      _target(std::make_unique<PuzzleTargetHandler>()) {}

PuzzleSceneInstance::~PuzzleSceneInstance() = default;

const std::vector<PuzzleBoard*>& PuzzleSceneInstance::InitLevel(Ref<GamePuzzleScene> sceneView, Ref<GameData> data) {
  CreateBoards(sceneView, data);
  InitScene();
  InitTargets();
  return _boards;
}

void PuzzleSceneInstance::CreateBoards(Ref<GamePuzzleScene> sceneView, Ref<GameData> data) {
  _sceneView = sceneView;
  _data = data;
  _currentBoardIndex = 0;
  for (GameLevelData& boardData : data->Boards) {
    bool getsHelp = _boards.empty();
    _boards.push_back(LevelStore::Make<PuzzleBoard>());
    _boards.back()->Init(*this, boardData, data->UseCommonControl, data->BoostLimit, getsHelp);
  }
}

void PuzzleSceneInstance::InitScene() {
  PuzzleGameMain::GameStatistics()->OnInit();
  mFSM = std::make_unique<PuzzleSceneFSM>(*this);
  mFSM->Init();
}

void PuzzleSceneInstance::InitTargets() {
  _target = std::make_unique<PuzzleTargetHandler>();
  _target->Init(_data->Targets, *this);
  for (PuzzleBoard* board : _boards) _target->AddSubTargetHandler(*board->TargetHandler());
  _target->ActiveSubHandler = _currentBoardIndex;
}

void PuzzleSceneInstance::ResetBoards() {
  for (PuzzleBoard* board : _boards) board->ResetBoard();
  _boards.clear();
  _currentBoardIndex = 0;
}

void PuzzleSceneInstance::OnStartGame() { CurrentBoard()->OnStartGame(); }

void PuzzleSceneInstance::OnPuzzleEnd() {
  for (PuzzleBoard* board : _boards) board->OnPuzzleEnd();
  if (mFSM && mFSM->CurrentState()) mFSM->CurrentState()->DoBeforeLeaving(mFSM.get());
}

void PuzzleSceneInstance::Update(float deltaTime) {
  Ref<PuzzleGameStatistics> statistics = PuzzleGameMain::GameStatistics();
  statistics->Reset();
  if (HasPendingPopOrFlight() || statistics->GetDroppingOutNodeCount() > 0) statistics->SetAllBlocksIdle(false);
  CurrentBoard()->UpdateBlocks(deltaTime);
  mFSM->Update();
}

void PuzzleSceneInstance::LateUpdate(float) {}

// True if something is moving that no piece or cell reports, for example a plane.
bool PuzzleSceneInstance::HasPendingPopOrFlight() const {
  return PlaneUtility::IsPlaneFlying() || PopsicleGenerator::HasPopingPopSicle() || PopsicleGenerator::HasPopingIce() ||
         PuzzlePopGroupWallPaper::IsPoping() || CurrentBoard()->JigsawManager()->HavePendingPop() ||
         CurrentBoard()->PaintManager()->HaveFlyingDrop();
}

void PuzzleSceneInstance::OnEndTurn() {
  CurrentBoard()->OnEndTurn();
  UpdateStatisticsForNewTurn();
}

void PuzzleSceneInstance::UpdateNewTurn() {
  CurrentBoard()->UpdateNewTurn();
  UpdateStatisticsForNewTurn();
}

void PuzzleSceneInstance::UpdateStatisticsForNewTurn() {
  PuzzleGameMain::GameStatistics()->OnNewTurn();
  PuzzleGameMain::GameStatistics()->ResetGeneralCollectPopGroup();
  PuzzleAudioLogicHandler::Instance()->CheckHighLevelKeep();
}

bool PuzzleSceneInstance::CheckExpanding() { return CurrentBoard()->CheckExpanding(); }

void PuzzleSceneInstance::UpdateExpanding() { CurrentBoard()->UpdateExpanding(); }

void PuzzleSceneInstance::ResetTriggers() { StartTurnTrigger = true; }

void PuzzleSceneInstance::UpdateIndicates() { _indicate->UpdateIndicates(*this, *CurrentBoard()); }

void PuzzleSceneInstance::ResetIndicates() {
  if (PuzzleBoard* board = CurrentBoard()) _indicate->ResetIndicates(*board);
}

void PuzzleSceneInstance::LockScene() { mFSM->TransitionTo(Turn::Locked); }

void PuzzleSceneInstance::UnLockScene() {
  mFSM->TransitionTo(Turn::Idle);
  CheckTargetState();  // targets that were met while the board was locked have had no effect yet
}

bool PuzzleSceneInstance::IsLocked() const { return mFSM && mFSM->IsInState(Turn::Locked); }

bool PuzzleSceneInstance::IsBusy() const { return mFSM && (_sceneView->IsMoving() || IsLocked()); }

bool PuzzleSceneInstance::IsInIdle() const { return mFSM && mFSM->IsInState(Turn::Idle); }

bool PuzzleSceneInstance::IsSceneIdle() const { return PuzzleGameMain::GameStatistics()->AllBlocksIdle(); }
