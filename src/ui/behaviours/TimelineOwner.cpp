#include "ui/behaviours/TimelineOwner.h"

#include "engine/ui/Keys.h"

void TimelineOwner::OnWake() {
  mDirector->PlayOnWake = false;
  mDirector->Source = asset;
  Object()->KeepAcrossScenes();
}

void TimelineOwner::OnFrame() {
  if (Keys::WasPressed(Key::F)) mDirector->Play();
}
