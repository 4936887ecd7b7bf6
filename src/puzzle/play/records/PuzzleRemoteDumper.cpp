#include "puzzle/play/records/PuzzleRemoteDumper.h"

#include "PuzzleDumpInfo.pb.h"
#include "engine/script/Scripts.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/TesselCoroutine.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"
#include "puzzle/play/records/PuzzleDumpServer.h"
#include "puzzle/play/records/PuzzleDumper.h"
#include "puzzle/play/records/PuzzleDumperClient.h"
#include "puzzle/play/records/PuzzleDumperConfig.h"
#include "puzzle/play/records/ReloadGameCommand.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using MarlowFramework::MarlowEventManager;

namespace {

bool IsAtRest() {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  // If a move was requested in this frame, the board still counts as idle, but the cells of the move are locked.
  return scene->IsSceneIdle() &&
         std::ranges::none_of(scene->CurrentBoard()->ActiveBlocks(), &PuzzleBlockInstance::IsLocked);
}

/// Waits for the board to rest before loading. Otherwise pops of the old board would count for the loaded targets, and
/// a plane that is still flying might never land.
Routine LoadWhenBoardRests(Puzzle::PuzzleGameFullInfo save) {
  while (!IsAtRest()) co_await NextFrame();
  MarlowEventManager::instance()->Raise(ReloadGameCommand(save));
}

}  // namespace

PuzzleRemoteDumper::PuzzleRemoteDumper(PuzzleDumper& parent) {
  PuzzleDumperConfig::Load();
  if (PuzzleDumperConfig::AutoSimServer)
    parent.Object()->Add<PuzzleDumpServer>()->StatServer(parent.localDumpLogIndex, parent.qrvlLog);
}

void PuzzleRemoteDumper::Start() {
  if (_client) return;
  _client = std::make_shared<PuzzleDumperClient>();
  _client->SetObserver({this, &PuzzleRemoteDumper::OnActionCommand});
  _client->Start();
  MarlowEventManager::Listen(this, &PuzzleRemoteDumper::OnGameIdle);
  MarlowEventManager::Listen(this, &PuzzleRemoteDumper::OnSwitchFail);
  MarlowEventManager::Listen(this, &PuzzleRemoteDumper::OnGameEnd);
}

void PuzzleRemoteDumper::Destroy() {
  if (!_client) return;
  std::exchange(_client, nullptr)->Stop();
  MarlowEventManager::StopListening(this, &PuzzleRemoteDumper::OnGameIdle);
  MarlowEventManager::StopListening(this, &PuzzleRemoteDumper::OnSwitchFail);
  MarlowEventManager::StopListening(this, &PuzzleRemoteDumper::OnGameEnd);
}

void PuzzleRemoteDumper::OnGameIdle(const GameIdleEvent&) {
  if (!PuzzleGameMain::CanPlayerClick()) return;
  Log::Info("OnGameIdle");
  PuzzleBoard& board = *PuzzleGameMain::PuzzleScene()->CurrentBoard();
  Puzzle::PuzzleGameMessage message = PuzzleDumpCollector::CreateBoardIdleMessage();
  for (const PotentialSwitch& move : PotentialPopGroup::GetAllSwitch(board)) {
    Puzzle::UserAction& action = *message.add_possibleaction();
    action.set_switchfrom(board.CoordToIndex(move.MatchPositionFrom));
    action.set_switchto(board.CoordToIndex(move.MatchPositionTo));
  }
  _client->SendMessage(message);
}

void PuzzleRemoteDumper::OnGameEnd(const GameEndEvent& e) {
  Log::Info("OnGameEnd {}", e.IsWin ? "True" : "False");
  _client->SendMessage(PuzzleDumpCollector::CreateGameEndMessage(e.IsWin));
}

void PuzzleRemoteDumper::OnSwitchFail(const GameSwitchFailEvent&) {
  Log::Info("OnSwitchFail");
  Puzzle::PuzzleGameMessage message;
  message.set_messagetype(Puzzle::USER_INPUT_FAIL);
  _client->SendMessage(message);
}

void PuzzleRemoteDumper::SendSaveMessage() {
  Puzzle::PuzzleGameMessage message;
  message.set_messagetype(Puzzle::GAME_SAVE);
  *message.mutable_fullinfo() = PuzzleDumpCollector::DumpFullInfo();
  if (_client) _client->SendMessage(message);
}

void PuzzleRemoteDumper::OnActionCommand(const Puzzle::ActionCommand& command) {
  switch (command.actiontype()) {
    case Puzzle::USER_INPUT:
      // The agent (the program that plays the level) also answers the message that ends the level. Ignore that command:
      // a refusal would be reported to the agent, and the agent would answer again, endlessly.
      if (PuzzleGameMain::CanPlayerClick()) MarlowEventManager::instance()->Raise(ForceSwitchCommand(command));
      return;
    case Puzzle::RESET_GAME:
      if (auto restart = ScriptGlobal<ScriptFunction>("DumpHelper.RestartScene")) restart.Call();
      return;
    case Puzzle::SAVE_GAME:
      return SendSaveMessage();
    case Puzzle::LOAD_GAME:
      TesselCoroutine::Instance()->StartCoroutine(LoadWhenBoardRests(command.loadedgame()));
      return;
    default:
      return;
  }
}
