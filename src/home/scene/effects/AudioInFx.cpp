#include "home/scene/effects/AudioInFx.h"

#include "framework/timers/TimerUtility.h"
#include "services/audio/WwiseAudioManager.h"

void AudioInFx::Restart() {
  TimerUtility::Instance()->AddDelay(fmt::format("AudioFxDalay_{}", Id()), Delay, {this, &AudioInFx::Post}, Object());
}

void AudioInFx::Post() { WwiseAudioManager::Instance()->SendAudioEvent(AudioEvent, GetTransform()->Position()); }
