#include "engine/motion/ClipPlayer.h"

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Actives.h"

namespace engine {
namespace {
Actives<ClipPlayer>& All() {
  static Actives<ClipPlayer> all;
  return all;
}
}  // namespace

void ClipPlayer::StepAll() {
  All().Each("a clip player", [](ClipPlayer& one) { one.Step(); });
}

void ClipPlayer::OnEnabled() {
  All().Add(*this);
  int before = std::exchange(_activation, Object()->ActivationCount());
  if (before == _activation) return;
  Stop();
  if (_playsByItself) Play();
}
void ClipPlayer::OnDisabled() { All().Remove(*this); }

bool ClipPlayer::Start(const Asset<Clip>& clip) {
  _stage.Start(clip, clip && clip->Loops(), 0);
  return static_cast<bool>(clip);
}

bool ClipPlayer::Play() { return !_clips.empty() && Start(_clips[0]); }

bool ClipPlayer::Play(std::string_view name) {
  for (const Asset<Clip>& clip : _clips)
    if (clip && clip->Name() == name) return Start(clip);
  Log::Warning(this, "there is no clip {} to play", name);
  return false;
}

void ClipPlayer::Stop() { _stage.Stop(); }

void ClipPlayer::Step() {
  if (!Playing()) return;
  _stage.AdvanceBy(Clock::Delta());
  _stage.ApplyPose(*Object());
  _stage.CallDueMethods(Object());
}

}  // namespace engine
