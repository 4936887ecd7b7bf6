#include "events/widgets/ScopedSound.h"

ScopedSound::~ScopedSound() {
  if (!Application::Quitting()) Guarded("the end of a sound", [this] { Stop(); });
}

void ScopedSound::Play(EventType play, EventType stop) {
  WwiseAudioManager::Instance()->PostEvent(play);
  _stopEvent = stop;
}

void ScopedSound::Stop() {
  if (const auto stop = std::exchange(_stopEvent, {})) WwiseAudioManager::Instance()->PostEvent(*stop);
}
