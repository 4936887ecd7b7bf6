#include "ui/behaviours/BackBehaviour.h"

#include "engine/core/objects/Scenes.h"
#include "engine/ui/Keys.h"

void BackBehaviour::OnFirstFrame() {
  Log::Info("BackBehaviour Start");
  if (std::exchange(created, true)) {
    Log::Info("BackBehaviour Destroy Self");
    Object()->SetActive(false);
  } else {
    Log::Info("BackBehaviour DontDestroyOnLoad Self");
    Object()->KeepAcrossScenes();
  }
}

void BackBehaviour::OnFrame() {
  if (Keys::WasReleased(Key::Back) && std::exchange(response, false)) Scenes::Load(0);
}
