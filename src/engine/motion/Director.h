#pragma once
#include "engine/core/Asset.h"
#include "engine/core/objects/Component.h"
#include "engine/motion/Timeline.h"

namespace engine {

/// Plays a timeline on its object. Clips may pause, resume, stop and play it from inside any of their notices.
class Director : public Component {
 public:
  /// From the beginning. Without a timeline nothing happens.
  void Play();
  void Pause();
  void Resume();
  void Stop();
  bool Playing() const { return _play && !_paused; }
  bool Paused() const { return _play && _paused; }
  float Time() const { return _time; }
  /// What a clip means by a name: the one of References, else the object of that path below this one or in the scene.
  Ref<SceneObject> Resolve(const std::string& name) const;
  static void StepAll();

  Asset<Timeline> Source;
  bool PlayOnWake = true;
  Table<std::string, Ref<SceneObject>> References;
  /// Once a play: at its end, or inside Stop.
  CallList<> Stopped;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct Cue {
    Shared<TimelineClip> clip;
    Shared<ClipBehaviour> behaviour;
    bool inside = false, passed = false;
  };
  using Cues = std::shared_ptr<std::vector<Cue>>;  // held by whoever walks them, for a notice may end the play

  void Step();
  static void Leave(Cue& cue);
  void EndPlay();

  Cues _play;
  float _time = 0, _length = 0;
  bool _paused = false;
};

}  // namespace engine
