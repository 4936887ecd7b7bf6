#pragma once
#include <set>

#include "engine/devices/SoundBanks.h"
#include "engine/devices/SoundChooser.h"
#include "engine/devices/SoundDevice.h"
#include "engine/devices/SoundMixer.h"

namespace engine {

/// All that sounds, from the first call to the end of the application.
class SoundStage {
 public:
  explicit SoundStage(SoundProject project) : _project(std::move(project)) {}

  /// What became of it: "played", "silent" or "unknown". The place counts where there is no emitter.
  const char* Post(std::string_view event, Ref<SceneObject> emitter, Vector3 place);
  void UnloadBank(std::string_view bank);
  void OpenDevice();
  bool HasDevice() const { return _device != nullptr; }
  void SetSuspended(bool value);
  void RenderOnce();
  void Step();

  SoundBanks& Banks() { return _banks; }
  SoundChooser& Chooser() { return _chooser; }
  SoundMixer& Mixer() { return _mixer; }
  Ref<SceneObject> listener;

 private:
  struct Playing {  // the texts are the project's
    int voice;
    const std::string* target;  // what the event named
    const std::string* sound;   // what that stands for now
    const SoundFacts* facts;
    Ref<SceneObject> emitter;
    Vector3 place;
    float age = 0;
    std::shared_ptr<SoundStream> stream = nullptr;
  };
  bool Play(const std::string& target, Ref<SceneObject> emitter, Vector3 place);
  bool IsDoubled(const std::string& target, const SoundFacts& facts) const;
  float TakeTurn(const SoundFacts& facts);
  std::shared_ptr<const SoundClip> Open(Playing& one, double begin) const;
  void Stop(const Playing& one);
  void Change(const SoundAction& action, int emitter);
  void SetMuted(const std::string& target, bool muted);
  bool Muted(const Playing& one) const;
  void FollowSwitches(Playing& one);
  SoundMixer::Ears EarsFor(Playing& one) const;
  void PressDown();
  void FollowDevice();
  void RenderAside(int frames);

  const SoundProject _project;
  SoundBanks _banks{_project};
  SoundChooser _chooser{_project};
  SoundMixer _mixer;
  std::unique_ptr<SoundDevice> _device;
  bool _hasBeenHeard = false;  // a device without any sound is not asked again and again
  float _untilNextDevice = 0;
  bool _suspended = false;
  std::vector<Playing> _playing;
  std::set<std::string> _muted;      // kinds and sounds, also those that begin later
  Table<std::string, double> _next;  // where what streams goes on, in seconds
  float _untilTurn = 0;              // of those that keep apart
  std::string _pressed;              // the kind that steps back, and how much is left of it
  float _left = 1;
};

}  // namespace engine
