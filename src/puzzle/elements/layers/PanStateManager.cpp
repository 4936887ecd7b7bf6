/*
 * Keeps a table of tiles for each cell, found by the cell's Index and then by a key made of name
 * and group. A tile is spawned on the first request and handed out again until it is removed, from
 * one cell or from the whole board. Init must run first, because it gives the list its size and
 * drops the earlier entries.
 */
#include "puzzle/elements/layers/PanStateManager.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/layers/GameStatePan.h"

namespace {
// Takes the tile out of the table before detaching it, so the table no longer holds a tile that is
// leaving.
void RemovePan(Table<std::string, Ref<IGamePan>>& pans, const std::string& key) {
  Ref<IGamePan> pan = pans.Get(key);
  pans.Remove(key);
  if (pan) pan->RemoveFromTarget();
}
}  // namespace

void PanStateManager::Init(const PuzzleBoard& board) { GameStateDic.assign(board.Width * board.Height, {}); }

Ref<IGamePan> PanStateManager::GetGameState(PuzzleBlockInstance& block, const std::string& name, int groupId) {
  std::string key = GetAdjustedName(name, groupId);
  Ref<IGamePan> pan = GameStateDic.at(block.Index).Get(key);
  if (pan) return pan;
  Ref<SceneObject> object = PuzzleViews::Spawn(name);
  pan = object->Get<IGamePan>();
  // A prefab that brings no IGamePan of its own gets the standard one.
  if (!pan) pan = object->Add<GameStatePan>();
  pan->AddToTarget(block, groupId);
  GameStateDic[block.Index].Set(key, pan);
  return pan;
}

void PanStateManager::RemoveGameState(const PuzzleBlockInstance& block, const std::string& name, int groupId) {
  if (block.Index >= std::ssize(GameStateDic)) {
    Log::Error("Error Index {0} name {1}", block.Index, name);
    return;
  }
  RemovePan(GameStateDic[block.Index], GetAdjustedName(name, groupId));
}

void PanStateManager::ClearGameState(const std::string& name, int groupId) {
  std::string key = GetAdjustedName(name, groupId);
  for (auto& pans : GameStateDic) RemovePan(pans, key);
}

// "Ice" with group 3 gives "Ice3", and with group -1 just "Ice".
std::string PanStateManager::GetAdjustedName(const std::string& name, int groupId) {
  return groupId == -1 ? name : name + std::to_string(groupId);
}
