#include "home/story/screenplays/PauseManager.h"

void PauseManager::Pause(const std::string& key) {
  if (!key.empty()) _paused.Add(key);
}

void PauseManager::Resume(const std::string& key) { _paused.Remove(key); }

void PauseManager::ResumeAll() { _paused = {}; }

bool PauseManager::IsPause(const std::string& key) { return _paused.Has(key); }
