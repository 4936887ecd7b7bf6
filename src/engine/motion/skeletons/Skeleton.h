#pragma once
#include "engine/core/Callback.h"
#include "engine/motion/skeletons/SkeletonPose.h"

namespace engine {

/// One animation that a skeleton plays. References to it become null when another animation replaces it.
class Track : public Tracked {
 public:
  Track(Asset<SkeletonData> data, const SkeletonAnimation& animation, bool loops);
  const std::string& Name() const { return _animation->name; }
  float Length() const { return _animation->length; }
  /// Returns the position in the animation, in seconds from 0 to Length().
  float Time() const { return static_cast<float>(_time); }
  bool Loops() const { return _loops; }
  /// The callback runs in the first step of the animation, so it can still be added right after Play().
  void WhenStarted(Callback<void()> call) { _started.Append(std::move(call)); }
  /// The callback runs each time the animation reaches its end.
  void WhenComplete(Callback<void()> call) { _complete.Append(std::move(call)); }

 private:
  friend class Skeleton;
  /// Moves the time, but not past the end. If the end is reached, returns the unused part of `seconds`, otherwise a
  /// negative number.
  double Move(double seconds);

  Asset<SkeletonData> _data;  // keeps the animation alive
  const SkeletonAnimation* _animation;
  bool _loops;
  bool _begun = false;
  bool _over = false;
  double _time = 0;
  Listeners<void()> _started;
  Listeners<void()> _complete;
};

/// An animated figure. SkeletonSprite shows it in the scene, and SkeletonImage on a canvas. The functions of Skeleton
/// that play animations or change the skin do nothing until IsInitialised() is true.
class Skeleton {
 public:
  Skeleton() = default;
  Skeleton(const Skeleton&) = delete;
  virtual ~Skeleton() = default;

  const Asset<SkeletonData>& Data() const { return _data; }
  /// Sets the data from which Initialise() builds the figure.
  void SetData(Asset<SkeletonData> data) { _data = std::move(data); }
  /// Builds the figure from Data(), with the skin InitialSkin(), or with the first skin of the file if InitialSkin() is
  /// empty. If the figure is ready, does nothing unless `overwrite` is true. Returns false if there is no data.
  bool Initialise(bool overwrite);
  bool IsInitialised() const { return _builtData && _builtData == _data; }

  /// Starts an animation now, even if it is already playing. Returns null and logs a warning if there is no such
  /// animation.
  Ref<Track> Play(std::string_view animation, bool loop);
  /// Plays an animation when the current one has ended. A looping animation ends with its current loop.
  Ref<Track> Queue(std::string_view animation, bool loop);
  /// Adds a callback that runs each time any animation reaches its end. It is also called for animations that start
  /// later.
  void WhenAnyComplete(Callback<void()> call) { _complete.Add(std::move(call)); }

  std::string AnimationName() const { return _track ? _track->Name() : ""; }
  /// Plays another animation, in a loop if Loops() is true. Does nothing if the animation is already playing. An empty
  /// name stops all animations.
  void SwitchAnimation(std::string_view name);
  /// The loop flag for SwitchAnimation(). SetLoops() also changes the current animation.
  bool Loops() const { return _loop; }
  void SetLoops(bool loops);
  /// Plays the current animation from its beginning.
  void Restart();
  /// The skin that Initialise() uses.
  const std::string& InitialSkin() const { return _skin; }
  void SetInitialSkin(std::string name) { _skin = std::move(name); }
  bool HasAnimation(std::string_view name) const;
  bool HasSkin(std::string_view name) const;
  /// Returns false if there is no such skin.
  bool SetSkin(std::string_view name);
  /// Length and time of the current animation in seconds, or 0 if there is none.
  float Length() const { return _track ? _track->Length() : 0; }
  float Time() const { return _track ? _track->Time() : 0; }
  bool Playing() const { return _track && !_track->_over; }

  float TimeScale() const { return _timeScale; }
  void SetTimeScale(float scale) { _timeScale = scale; }
  /// Moves the animation by `seconds`, multiplied with the time scale. Also works while the skeleton is disabled.
  void Advance(float seconds);

  /// Advances all enabled skeletons. Called once per frame.
  static void StepAll();

 protected:
  void StartStepping();
  void StopStepping();
  /// `unit` is the size of one pixel of a picture, in local coordinates.
  void DrawTo(DrawList& list, const Paint& paint, float unit, const Matrix& toWorld, const Colour& tint,
              SlotRange slots = {});

 private:
  friend class SkeletonPart;
  struct PendingTrackEvent {
    Asset<Track> track;
    bool complete;
  };
  Asset<Track> MakeTrack(std::string_view animation, bool loop) const;
  void StartTrack(Asset<Track> track);
  /// True if the pose is still the same after this many seconds, so that its triangles can be reused.
  bool StaysStillFor(float seconds) const;
  void AdvanceTracks(double seconds);
  void UpdatePose();
  void RaisePendingEvents();

  AUTHORED Asset<SkeletonData> _data;
  AUTHORED std::string _skin;
  AUTHORED std::string _animation;
  AUTHORED bool _loop = true;
  AUTHORED float _timeScale = 1;

  Asset<SkeletonData> _builtData;
  SkeletonPose _pose;
  Asset<Track> _track;
  std::vector<Asset<Track>> _queue;
  float _blendSeconds = 0;  // seconds since the current animation started, for blending with the last pose
  Listeners<void()> _complete;
  std::vector<PendingTrackEvent> _pendingEvents;
};

}  // namespace engine
