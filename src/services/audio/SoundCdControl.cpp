#include "services/audio/SoundCdControl.h"

#include "engine/core/time/Clock.h"

void SoundCdControl::OnFirstFrame() {
  for (const SoundCoolDown& entry : CoolDownList) _coolDownDic.Set(entry.SoundEvent, {entry.Time});
}

void SoundCdControl::OnFrame() {
  for (auto [type, cooling] : _coolDownDic) cooling.left = std::max(cooling.left - Clock::Delta(), 0.0f);
}

bool SoundCdControl::TryToAddSoundCd(WwiseAudioManager::EventType type) {
  Cooling* cooling = _coolDownDic.Find(type);
  if (!cooling) return true;
  if (cooling->left > 0) return false;
  cooling->left = cooling->time;
  return true;
}
