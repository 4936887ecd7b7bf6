#include "engine/devices/SoundMixer.h"

namespace engine {
namespace {

constexpr float Fade = 0.008f;  // seconds from full volume to silence
constexpr float FadeStep = 1 / (Fade * SoundMixer::Rate);

/// Many loud sounds at once are pressed together above the knee, not cut off.
float Limit(float value) {
  constexpr float Knee = 0.7f;
  const float over = std::abs(value) - Knee;
  return over <= 0 ? value : std::copysign(Knee + (1 - Knee) * std::tanh(over / (1 - Knee)), value);
}

}  // namespace

struct SoundMixer::Voice {
  enum class State : uint8_t { Free, Playing, Over };
  // Who may touch the rest: the main thread while it is not playing, the rendering one while it is.
  std::atomic<State> state = State::Free;
  std::atomic<bool> stopped = false, paused = false, muted = false;
  std::shared_ptr<const SoundClip> clip;
  float volume = 1;
  bool loops = false;
  double at = 0;  // frames of the clip
  float fade = 1;

  /// False once it has ended.
  bool Add(std::span<float> out);
  bool Wrap();
  void AddFrame(float* out) const;
};

/// Goes back to the beginning at the end, or ends.
bool SoundMixer::Voice::Wrap() {
  if (at < clip->Length()) return true;
  if (!loops || clip->Length() == 0) return false;
  at = std::fmod(at, clip->Length());
  return true;
}

void SoundMixer::Voice::AddFrame(float* out) const {
  constexpr float Full = 1 / 32768.0f;
  const int here = static_cast<int>(at);
  const int next = here + 1 < clip->Length() ? here + 1 : loops ? 0 : here;
  const float share = static_cast<float>(at - here), loud = volume * fade * Full;
  const auto between = [share](float a, float b) { return a + (b - a) * share; };
  out[0] += loud * between(clip->Left(here), clip->Left(next));
  out[1] += loud * between(clip->Right(here), clip->Right(next));
}

bool SoundMixer::Voice::Add(std::span<float> out) {
  if (!clip->Ready()) return !stopped;
  const bool ends = stopped, stands = ends || paused;
  const float target = stands || muted ? 0 : 1;
  if (at == 0) fade = target;  // nothing has been heard yet
  const double step = static_cast<double>(clip->Rate()) / Rate;
  for (size_t frame = 0; frame < out.size(); frame += 2) {
    fade = std::clamp(target, fade - FadeStep, fade + FadeStep);
    if (fade == 0 && stands) return !ends;
    if (!Wrap()) return false;
    AddFrame(&out[frame]);
    at += step;
  }
  return true;
}

SoundMixer::SoundMixer() {
  while (_voices.size() < Voices) _voices.push_back(std::make_unique<Voice>());
}
SoundMixer::~SoundMixer() = default;

int SoundMixer::Play(std::shared_ptr<const SoundClip> clip, float volume, bool loops, bool muted) {
  for (int number = 0; number < (loops ? Voices : ShortVoices); ++number) {
    Voice& voice = *_voices[number];
    if (voice.state != Voice::State::Free) continue;
    voice.stopped = voice.paused = false, voice.muted = muted;
    voice.clip = std::move(clip), voice.volume = volume, voice.loops = loops;
    voice.at = 0;
    voice.state = Voice::State::Playing;
    return number;
  }
  return -1;
}

void SoundMixer::Stop(int voice) { _voices[voice]->stopped = true; }
void SoundMixer::SetPaused(int voice, bool paused) { _voices[voice]->paused = paused; }
void SoundMixer::SetMuted(int voice, bool muted) { _voices[voice]->muted = muted; }

bool SoundMixer::TakeBack(int voice) {
  if (_voices[voice]->state != Voice::State::Over) return false;
  _voices[voice]->clip = nullptr;
  _voices[voice]->state = Voice::State::Free;
  return true;
}

void SoundMixer::Render(std::span<float> out) {
  std::ranges::fill(out, 0.0f);
  for (const auto& voice : _voices)
    if (voice->state == Voice::State::Playing && !voice->Add(out)) voice->state = Voice::State::Over;
  std::ranges::transform(out, out.begin(), Limit);
}

}  // namespace engine
