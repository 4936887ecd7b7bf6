#include "home/story/screenplays/StoryBaseControl.h"

#include "home/scene/camera/VCamManager.h"

void StoryBaseControl::OnEnabled() {
  Log::Info("StoryBaseControl OnEnable");
  if (auto cameras = VCamManager::Instance()) cameras->SetDragAvailable(false);
}

void StoryBaseControl::OnDisabled() {
  Log::Info("StoryBaseControl OnDisable");
  if (auto cameras = VCamManager::Instance()) cameras->SetDragAvailable(true);
}
