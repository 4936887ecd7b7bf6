#include "puzzle/play/records/PuzzleDumpServer.h"

#include "PuzzleDumpInfo.pb.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

// The board counts as at rest after this many steps without movement. One step isn't enough, because a collectible
// waits on its exit for one step before it leaves.
constexpr int StepsOfRest = 3;

Shared<Puzzle::ActionCommand> SwapCommand(int from, int to) { return ForceSwitchCommand(from, to).command; }

bool IsReadyForMove() {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  return PuzzleGameMain::CanPlayerClick() && scene->IsSceneIdle() && scene->IsInIdle();
}

bool IsOver() { return !PuzzleGameMain::IsGamePlaying() || PuzzleGameMain::Instance()->IsGameEnd(); }

}  // namespace

Routine PuzzleDumpServer::WaitUntilReadyForTurn(int steps) {
  Ref<PuzzleDumpServer> self = this;
  for (_idleStepCount = 0; steps > 0 && !IsReadyForTurn() && !IsOver(); --steps) {
    co_await NextFrame();
    if (!self) co_return;
    _idleStepCount = IsReadyForMove() ? _idleStepCount + 1 : 0;
  }
}

bool PuzzleDumpServer::IsReadyForTurn() const { return _idleStepCount >= StepsOfRest; }

Shared<Puzzle::ActionCommand> PuzzleDumpServer::GetCommand() {
  if (!PuzzleGameMain::CanPlayerClick()) return SwapCommand(0, 0);
  PuzzleBoard& board = *PuzzleGameMain::PuzzleScene()->CurrentBoard();
  // A board without a move will be reshuffled. Don't use up a recorded swap before that.
  if (commandQueue) return PotentialPopGroup::GetPotentialSwitch(board) ? GetPredefinedCommand() : SwapCommand(0, 0);

  auto move = PotentialPopGroup::GetHighScoreSwitch(board);
  if (!move) move = PotentialPopGroup::GetItemSwitch(board);
  if (!move) return SwapCommand(0, 0);
  return SwapCommand(board.CoordToIndex(move->MatchPositionFrom), board.CoordToIndex(move->MatchPositionTo));
}

Shared<Puzzle::ActionCommand> PuzzleDumpServer::GetPredefinedCommand() {
  if (commandQueue->empty()) return nullptr;
  FastVector2Int swap = commandQueue->front();
  commandQueue->erase(commandQueue->begin());
  return SwapCommand(swap.x, swap.y);
}

Shared<Puzzle::ActionCommand> PuzzleDumpServer::GenerateCommand() {
  Shared<Puzzle::ActionCommand> command = GetCommand();
  PuzzleBoard* board = PuzzleGameMain::PuzzleScene()->CurrentBoard();
  if (command && board) {
    int from = command->action().switchfrom(), to = command->action().switchto();
    Log::Error("{} -> {} {} -> {}", board->IndexToCoord(from).ToString(), board->IndexToCoord(to).ToString(), from, to);
  }
  return command;
}
