#include "engine/devices/SoundStage.h"

#include "engine/core/Log.h"
#include "engine/core/objects/Transform.h"
#include "engine/core/time/Clock.h"

namespace engine {

const char* SoundStage::Post(std::string_view event, Ref<SceneObject> emitter, Vector3 place) {
  const auto* actions = _project.events.Find(event);
  if (!actions) {
    if (_unknown.emplace(event).second) Log::Warning("there is no sound event \"{}\"", event);
    return "unknown";
  }
  bool heard = true;
  for (const SoundAction& action : *actions) {
    if (action.act == SoundAct::Play)
      heard &= Play(action.target, emitter, place);
    else
      Change(action, emitter.Key());
  }
  return heard ? "played" : "silent";
}

bool SoundStage::Play(const std::string& target, Ref<SceneObject> emitter, Vector3 place) {
  const std::string& sound = _chooser.Next(target, emitter);
  auto clip = _banks.Clip(sound);
  if (!clip) return false;
  const SoundFacts* facts = _project.sounds.Find(sound);
  if (std::ranges::any_of(_playing,
                          [&](const Playing& other) { return other.facts == facts && other.age < facts->gap; }))
    return true;
  Playing one{-1, &target, &sound, facts, emitter, place};
  one.voice = _mixer.Play(std::move(clip), facts->volume, facts->loops, Muted(one), EarsFor(one));
  if (one.voice < 0) return false;
  _playing.push_back(one);
  return true;
}

void SoundStage::Change(const SoundAction& action, int emitter) {
  if (action.act == SoundAct::Reset) return _chooser.Reset(action.target);
  if (action.act == SoundAct::Mute || action.act == SoundAct::Unmute)
    return SetMuted(action.target, action.act == SoundAct::Mute);
  for (const Playing& one : _playing) {
    const bool meant =
        one.facts->kind == action.target || (*one.target == action.target && one.emitter.Key() == emitter);
    if (!meant) continue;
    if (action.act == SoundAct::Stop)
      _mixer.Stop(one.voice);
    else if (action.act == SoundAct::Leave)
      _mixer.LeaveLoop(one.voice);
    else
      _mixer.SetPaused(one.voice, action.act == SoundAct::Pause);
  }
}

void SoundStage::SetMuted(const std::string& target, bool muted) {
  if (muted)
    _muted.insert(target);
  else
    _muted.erase(target);
  for (const Playing& one : _playing) _mixer.SetMuted(one.voice, Muted(one));
}

bool SoundStage::Muted(const Playing& one) const {
  return _muted.contains(one.facts->kind) || _muted.contains(*one.target);
}

void SoundStage::UnloadBank(std::string_view bank) {
  _banks.Unload(bank);
  for (const Playing& one : _playing)
    if (one.facts->loops && SoundProject::BankOf(*one.sound) == bank) _mixer.Stop(one.voice);
}

void SoundStage::OpenDevice() { _device = SoundDevice::Open(_mixer); }

void SoundStage::SetSuspended(bool value) {
  _suspended = value;
  if (_device) _device->SetPaused(value);
}

void SoundStage::RenderOnce() {
  constexpr int Buffer = 1024;
  if (!_device || _suspended) RenderAside(Buffer);
}

void SoundStage::Step() {
  for (Playing& one : _playing) {
    one.age += Clock::RealDelta();
    _mixer.SetEars(one.voice, EarsFor(one));
    if (!one.facts->loops) continue;
    if (one.emitter.Key() != 0 && !one.emitter)
      _mixer.Stop(one.voice);
    else
      FollowSwitches(one);
  }
  std::erase_if(_playing, [this](const Playing& one) { return _mixer.TakeBack(one.voice); });
  if (!_device && !_suspended) RenderAside(static_cast<int>(Clock::RealDelta() * SoundMixer::Rate));
}

void SoundStage::FollowSwitches(Playing& one) {
  const std::string& sound = _chooser.Current(*one.target, one.emitter);
  if (sound == *one.sound) return;
  auto clip = _banks.Clip(sound);
  const SoundFacts* facts = _project.sounds.Find(sound);
  if (clip && _mixer.Blend(one.voice, std::move(clip), facts->volume)) one.sound = &sound, one.facts = facts;
}

/// Also remembers the place, where a sound plays on when its emitter has gone.
SoundMixer::Ears SoundStage::EarsFor(Playing& one) const {
  constexpr float Near = 0.25f;     // of the reach: within it nothing is lost
  constexpr float Shadowed = 0.8f;  // what the far ear loses at most
  const float reach = one.facts->reach;
  if (reach <= 0 || !listener) return {};
  if (one.emitter) one.place = one.emitter->Place()->Position();
  const Vector3 way = one.place - listener->Place()->Position();
  const float loud = std::clamp((1 - std::hypot(way.x, way.y) / reach) / (1 - Near), 0.0f, 1.0f);
  const float side = Shadowed * std::clamp(2 * way.x / reach, -1.0f, 1.0f);
  return {loud * std::min(1 - side, 1.0f), loud * std::min(1 + side, 1.0f)};
}

/// Time passes for the sounds, and nobody hears them.
void SoundStage::RenderAside(int frames) {
  std::array<float, 2048> unheard;
  for (int left = frames * 2; left > 0; left -= static_cast<int>(unheard.size()))
    _mixer.Render({unheard.data(), std::min(unheard.size(), static_cast<size_t>(left))});
}

}  // namespace engine
