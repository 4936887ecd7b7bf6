#include "events/LevelStartBoostBuffManager.h"

#include "puzzle/play/bonus/PuzzleBoostManager.h"

void LevelStartBoostBuffManager::RaiseBuff(const std::vector<int>& counts) {
  _pushRet.resize(std::max(_pushRet.size(), counts.size()));
  for (size_t slot = 0; slot < counts.size(); ++slot) _pushRet[slot] += counts[slot];
}

void LevelStartBoostBuffManager::PushBuff() { PuzzleBoostManager::PrepareEventBoost(std::exchange(_pushRet, {})); }

void LevelStartBoostBuffManager::Reset() { _pushRet.clear(); }
