#include "puzzle/play/run/PuzzleGameLevel.h"

#include "content/scripts/LuaManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using Tessel::Lua::LuaManager;

void PuzzleGameLevel::InitCurrentLevel() {
  LevelRawData = GameLevelManager::Instance()->LoadCurrentLevel();
  SetData();
}

void PuzzleGameLevel::InitFixedCurrentLevel() {
  LevelRawData = GameLevelManager::Instance()->LoadLevel(GameLevelManager::FixedCurrentLevel());
  SetData();
}

void PuzzleGameLevel::SetData() {
  _data = LevelRawData->LevelAsset;
  if (_data && !_data->TrySanitize()) _data = nullptr;
  if (!_data) return;

  int moves = LevelRawData->MoveStep >= 1 ? LevelRawData->MoveStep : _data->MoveStep;
  _data->LeftStep = moves + LevelRawData->StepOffset;
  _data->UseCommonControl = LevelRawData->UseCommonControl;
  _data->BoostLimit = LevelRawData->BoostLimit;
  LeftStep = GameMain::Instance()->Force99Move ? 99 : _data->LeftStep;
}

void PuzzleGameLevel::AddLimitCounter(GameMain::LimitType, int value, bool isLastBonus) {
  if (value > 0 && !isLastBonus) PuzzleGameMain::Instance()->HasCostMove = true;
  SetLimitCounter(std::max(LeftStep - value, 0));  // never below 0: two swaps can be running on the last move
}

void PuzzleGameLevel::SetLimitCounter(int value) {
  LeftStep = value;
  ScriptTable data = LuaManager::NewTable();
  data.Set("Count", LeftStep);
  data.Set("MoveStep", _data->MoveStep);
  LuaManager::FireLuaEvent("evtLuaStepChanged", data);
}

int PuzzleGameLevel::GetLimitCounter() const { return LeftStep; }

bool PuzzleGameLevel::ReachLimit() const { return LeftStep < 1; }

void PuzzleGameLevel::EndGame(bool win) {
  mTrueForWin = win;
  PuzzleGameMain::Instance()->EndGame();
}

void PuzzleGameLevel::AddScore(int points) { gameScore += points; }

int PuzzleGameLevel::GetStepEndScore(int moves) {
  int share = endScore / std::max(moves, 1);
  endScore -= share;
  AddScore(share);
  return share;
}
