#pragma once
#include "content/SplitPackManager.h"
#include "services/audio/WwiseAudioManager.h"

/// What is heard in a level, as the loading brings it.
inline void LoadLevelSounds() {
  SplitPackManager::Instance()->Touch();
  SplitPackManager::IsEnable = false;
  Running packages = Application::Routines().Start(SplitPackManager::Instance()->DoWwiseAfterSplitPackDone());
  while (!packages.Done()) Application::Frame(1.0 / 60);
  WwiseAudioManager::Instance()->EnterMatch();
}
