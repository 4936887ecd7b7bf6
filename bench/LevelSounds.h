#pragma once
#include "content/SplitPackManager.h"
#include "services/audio/WwiseAudioManager.h"

/// Loads the sounds of a level in the same way as the game does.
inline void LoadLevelSounds() {
  SplitPackManager::Instance()->Touch();
  SplitPackManager::IsEnable = false;
  Running packages = Application::Routines().Start(SplitPackManager::Instance()->DoWwiseAfterSplitPackDone());
  while (!packages.Done()) Application::Frame(1.0 / 60);
  WwiseAudioManager::Instance()->EnterMatch();
}
