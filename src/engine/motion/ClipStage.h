#pragma once
#include <memory>

#include "engine/motion/ClipPose.h"

namespace engine {

/// Plays clips on the objects below one, and calls what they name on that one. Animators and clip players are made of
/// it.
class ClipStage {
 public:
  /// Nothing is written yet.
  void Start(const Asset<Clip>& clip, bool loops, float from);
  void Stop();
  /// None when nothing has started.
  const Asset<Clip>& Current() const { return _clip; }
  bool Loops() const { return _loops; }
  /// In lengths of the clip: runs past 1 and below 0.
  float Share() const;
  /// Whether a clip that does not loop has come to its end.
  bool Over() const { return !_clip || (!_loops && _time >= _clip->Length()); }

  /// Calls that are due wait for Call.
  void Move(double seconds);
  /// The same, but no further than the clip's end. Returns the seconds that are left there; none when it goes on.
  std::optional<double> MoveToEnd(double seconds);
  void Write(SceneObject& root, float weight = 1);
  /// The pose of another clip at a share of its length. It calls nothing.
  void WriteOther(SceneObject& root, const Asset<Clip>& clip, bool loops, double share, float weight);
  /// Whoever is called may start and stop anything.
  void Call(Ref<SceneObject> root);

 private:
  struct Due {
    Asset<Clip> clip;
    size_t call;
  };
  std::shared_ptr<ClipPose> PoseOf(const Asset<Clip>& clip);
  void MoveTo(double time);
  void Collect(double from, double to);

  std::vector<std::shared_ptr<ClipPose>> _poses;  // one for each clip that has played
  std::shared_ptr<ClipPose> _pose;
  Asset<Clip> _clip;
  bool _loops = false;
  bool _fresh = true;  // has not moved since the start: a call at this very moment is still due
  double _time = 0;
  std::vector<Due> _due;
};

}  // namespace engine
