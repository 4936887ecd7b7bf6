#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/devices/SoundClip.h"

namespace engine {

/// Adds up all that sounds at a time. The main thread starts and changes voices, another one renders them; neither ever
/// waits for the other.
class SoundMixer {
 public:
  static constexpr int Rate = 44100;  // frames a second
  static constexpr int Voices = 64;
  static constexpr int ShortVoices = 48;  // of these, for what ends by itself: music always finds one

  /// How much of a voice each ear gets.
  struct Ears {
    float left = 1, right = 1;
  };

  struct Manner {
    float volume = 1;
    bool loops = false, muted = false;
    bool leads = false;  // a call: all else is levelled below it
    Ears ears = {};
    float wait = 0;     // seconds until it begins
    float fade = Fade;  // seconds in which it goes, also for a pause
  };
  static constexpr float Fade = 0.008f;  // a sound that is cut off clicks

  SoundMixer();
  SoundMixer(const SoundMixer&) = delete;
  ~SoundMixer();

  /// Its voice, or −1 when all are taken.
  int Play(std::shared_ptr<const SoundClip> clip, Manner manner);
  void Stop(int voice);
  void SetPaused(int voice, bool paused);
  void SetMuted(int voice, bool muted);
  void SetEars(int voice, Ears ears);
  /// It ends with this pass.
  void LeaveLoop(int voice);
  /// A loop goes over to another clip of its rate, at the same place; not while it is still going over to the last.
  void Blend(int voice, std::shared_ptr<const SoundClip> clip, float volume);
  bool IsBlending(int voice) const;
  /// How far it has played, in seconds of its clip.
  double Place(int voice) const;
  /// True once it has ended; from then on the voice belongs to others.
  bool TakeBack(int voice);

  /// All of it fades, and goes on where it was when it fades in again.
  void SetResting(bool value) { _resting = value; }
  bool IsAtRest() const { return _resting && _open == 0; }

  /// The next moment: left and right in turn, between −1 and 1.
  void Render(std::span<float> out);

 private:
  struct Voice;
  void Add(std::span<float> out, bool leads);
  void Level(std::span<float> out);
  void FadeAll(std::span<float> out);
  std::vector<std::unique_ptr<Voice>> _voices;
  std::atomic<bool> _resting = false;
  std::atomic<float> _open = 1;  // the share of everything that is heard
  float _power = 0;              // of the last moment, before it was levelled
};

}  // namespace engine
