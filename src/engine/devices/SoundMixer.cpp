#include "engine/devices/SoundMixer.h"

namespace engine {
namespace {

constexpr float Fade = 0.008f;  // seconds from full volume to silence
constexpr float FadeStep = 1 / (Fade * SoundMixer::Rate);
constexpr float BlendStep = 1 / (0.8f * SoundMixer::Rate);

float Approach(float value, float target) { return std::clamp(target, value - FadeStep, value + FadeStep); }

/// Many loud sounds at once are pressed together above the knee, not cut off.
float Limit(float value) {
  constexpr float Knee = 0.7f;
  const float over = std::abs(value) - Knee;
  return over <= 0 ? value : std::copysign(Knee + (1 - Knee) * std::tanh(over / (1 - Knee)), value);
}

}  // namespace

struct SoundMixer::Voice {
  enum class State : uint8_t { Free, Playing, Over };
  struct Source {
    std::shared_ptr<const SoundClip> clip;
    float volume = 1;
  };
  // Who may touch the rest: the main thread while it is not playing, the rendering one while it is.
  std::atomic<State> state = State::Free;
  std::atomic<bool> stopped = false, paused = false, muted = false, loops = false;
  std::atomic<float> left = 1, right = 1;
  std::atomic<bool> blending = false;  // in the same way for next
  Source source, next;
  double at = 0;  // frames of the clip
  float fade = 1, blend = 0;
  Ears ears;

  /// False once it has ended.
  bool Add(std::span<float> out);
  bool Wrap();
  void AddFrame(const Source& from, float share, float* out) const;
  void AddBlendedFrame(float* out);
};

/// Goes back to the beginning at the end, or ends.
bool SoundMixer::Voice::Wrap() {
  const int length = source.clip->Length();
  if (at < length) return true;
  if (!loops || length == 0) return false;
  at = std::fmod(at, length);
  return true;
}

void SoundMixer::Voice::AddFrame(const Source& from, float share, float* out) const {
  constexpr float Full = 1 / 32768.0f;
  const SoundClip& clip = *from.clip;
  const int here = static_cast<int>(at);
  if (here >= clip.Length()) return;
  const int then = here + 1 < clip.Length() ? here + 1 : loops ? 0 : here;
  const float way = static_cast<float>(at - here), loud = from.volume * share * fade * Full;
  const auto between = [way](float a, float b) { return a + (b - a) * way; };
  out[0] += loud * ears.left * between(clip.Left(here), clip.Left(then));
  out[1] += loud * ears.right * between(clip.Right(here), clip.Right(then));
}

void SoundMixer::Voice::AddBlendedFrame(float* out) {
  blend = std::min(blend + BlendStep, 1.0f);
  AddFrame(source, 1 - blend, out);
  AddFrame(next, blend, out);
  if (blend < 1) return;
  std::swap(source, next);  // the old clip is freed by the main thread
  blend = 0;
  blending = false;
}

bool SoundMixer::Voice::Add(std::span<float> out) {
  if (!source.clip->Ready()) return !stopped;
  const bool ends = stopped, stands = ends || paused;
  const float target = stands || muted ? 0 : 1;
  const Ears wanted{left, right};
  if (at == 0) fade = target;  // nothing has been heard yet
  const double step = static_cast<double>(source.clip->Rate()) / Rate;
  for (size_t frame = 0; frame < out.size(); frame += 2) {
    fade = Approach(fade, target);
    ears = {Approach(ears.left, wanted.left), Approach(ears.right, wanted.right)};
    if (fade == 0 && stands) return !ends;
    if (!Wrap()) return false;
    if (blending && next.clip->Ready())
      AddBlendedFrame(&out[frame]);
    else
      AddFrame(source, 1, &out[frame]);
    at += step;
  }
  return true;
}

SoundMixer::SoundMixer() {
  while (_voices.size() < Voices) _voices.push_back(std::make_unique<Voice>());
}
SoundMixer::~SoundMixer() = default;

int SoundMixer::Play(std::shared_ptr<const SoundClip> clip, float volume, bool loops, bool muted, Ears ears) {
  for (int number = 0; number < (loops ? Voices : ShortVoices); ++number) {
    Voice& voice = *_voices[number];
    if (voice.state != Voice::State::Free) continue;
    voice.stopped = voice.paused = voice.blending = false, voice.muted = muted;
    voice.source = {std::move(clip), volume}, voice.loops = loops;
    voice.at = 0, voice.blend = 0, voice.ears = ears;
    SetEars(number, ears);
    voice.state = Voice::State::Playing;
    return number;
  }
  return -1;
}

void SoundMixer::Stop(int voice) { _voices[voice]->stopped = true; }
void SoundMixer::SetPaused(int voice, bool paused) { _voices[voice]->paused = paused; }
void SoundMixer::SetMuted(int voice, bool muted) { _voices[voice]->muted = muted; }
void SoundMixer::SetEars(int voice, Ears ears) { _voices[voice]->left = ears.left, _voices[voice]->right = ears.right; }
void SoundMixer::LeaveLoop(int voice) { _voices[voice]->loops = false; }

bool SoundMixer::Blend(int voice, std::shared_ptr<const SoundClip> clip, float volume) {
  if (_voices[voice]->blending) return false;
  _voices[voice]->next = {std::move(clip), volume};
  _voices[voice]->blending = true;
  return true;
}

bool SoundMixer::TakeBack(int voice) {
  if (!_voices[voice]->blending) _voices[voice]->next = {};  // what it has blended away from
  if (_voices[voice]->state != Voice::State::Over) return false;
  _voices[voice]->source = _voices[voice]->next = {};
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
