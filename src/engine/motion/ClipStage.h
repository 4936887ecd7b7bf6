#pragma once
#include <memory>

#include "engine/motion/ClipPose.h"

namespace engine {

/// Plays clips on the objects below a root object, and makes their method calls on the root object. Used by Animator
/// and ClipPlayer.
class ClipStage {
 public:
  /// Starts a clip at `startFraction`, a fraction of its length. The objects keep their pose until ApplyPose() is
  /// called.
  void Start(const Asset<Clip>& clip, bool loops, float startFraction);
  void Stop();
  /// Returns null if no clip was started.
  const Asset<Clip>& Current() const { return _clip; }
  bool Loops() const { return _loops; }
  /// Returns the time as a fraction of the clip's length. It can be above 1 or below 0.
  float NormalizedTime() const;
  /// True if there is no clip, or if it doesn't loop and has ended.
  bool HasEnded() const { return !_clip || (!_loops && _time >= _clip->Length()); }

  /// Moves the time. Method calls that are due are not made until CallDueMethods().
  void AdvanceBy(double seconds);
  /// Moves the time, but not past the clip's end. If the end is reached, returns the unused part of `seconds`,
  /// otherwise nullopt.
  std::optional<double> AdvanceUntilEnd(double seconds);
  void ApplyPose(SceneObject& root, float weight = 1);
  /// Writes the pose of another clip at a fraction of its length. Makes none of its method calls.
  void ApplyOtherClip(SceneObject& root, const Asset<Clip>& clip, bool loops, double share, float weight);
  /// Makes the method calls that are due. The methods may start and stop clips.
  void CallDueMethods(Ref<SceneObject> root);

 private:
  struct DueCall {
    Asset<Clip> clip;
    size_t call;
  };
  std::shared_ptr<ClipPose> PoseOf(const Asset<Clip>& clip);
  void SetTimeAndCollectCalls(double time);
  void CollectDueCalls(double from, double to);

  std::vector<std::shared_ptr<ClipPose>> _poses;  // one for each clip that has played
  std::shared_ptr<ClipPose> _pose;
  Asset<Clip> _clip;
  bool _loops = false;
  bool _fresh = true;  // true until the time first moves: calls at exactly the start time are still due
  double _time = 0;
  std::vector<DueCall> _dueCalls;
};

}  // namespace engine
