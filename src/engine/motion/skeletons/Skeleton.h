#pragma once
#include "engine/core/Callback.h"
#include "engine/motion/skeletons/SkeletonPose.h"

namespace engine {

/// One animation that a skeleton plays. None once another has taken its place.
class Track : public Tracked {
 public:
  Track(Asset<SkeletonData> data, const SkeletonAnimation& animation, bool loops);
  const std::string& Name() const { return _animation->name; }
  float Length() const { return _animation->length; }
  /// 0 to its length.
  float Time() const { return static_cast<float>(_time); }
  bool Loops() const { return _loops; }
  /// Heard in the step that begins it, so also when it is added right after the call that plays it.
  void WhenStarted(Callback<void()> call) { _started.Append(std::move(call)); }
  /// Once a pass.
  void WhenComplete(Callback<void()> call) { _complete.Append(std::move(call)); }

 private:
  friend class Skeleton;
  /// To the end of the pass at most. Returns the seconds that are left there, less than 0 before it.
  double Move(double seconds);

  Asset<SkeletonData> _data;  // keeps the animation
  const SkeletonAnimation* _animation;
  bool _loops;
  bool _begun = false;
  bool _over = false;
  double _time = 0;
  Listeners<void()> _started;
  Listeners<void()> _complete;
};

/// A figure that moves; SkeletonSprite shows it in the scene, SkeletonImage on a canvas. Until it is ready, calls do
/// nothing.
class Skeleton {
 public:
  Skeleton() = default;
  Skeleton(const Skeleton&) = delete;
  virtual ~Skeleton() = default;

  const Asset<SkeletonData>& Data() const { return _data; }
  /// Initialise then builds it.
  void SetData(Asset<SkeletonData> data) { _data = std::move(data); }
  /// In its authored skin, else the first. Without overwriting, one that is there stays.
  bool Initialise(bool overwrite);
  bool IsReady() const { return _built && _built == _data; }

  /// At once, also the one that already plays. None, with a log line, when there is no such animation.
  Ref<Track> Play(std::string_view animation, bool loop);
  /// Follows what plays without a gap; a looping one ends with its pass.
  Ref<Track> Queue(std::string_view animation, bool loop);
  /// Once a pass of any animation; starting another one changes nothing here.
  void WhenComplete(Callback<void()> call) { _complete.Add(std::move(call)); }

  std::string AnimationName() const { return _track ? _track->Name() : ""; }
  /// The name that stands already does nothing; another one starts with the authored loop flag, an empty one ends all.
  void SetAnimationName(std::string_view name);
  /// The flag that SetAnimationName starts with; what plays follows it at once.
  bool Loops() const { return _loop; }
  void SetLoops(bool loops);
  /// What plays, from its beginning.
  void Restart();
  /// The skin that Initialise builds it in.
  const std::string& FirstSkin() const { return _skin; }
  void SetFirstSkin(std::string name) { _skin = std::move(name); }
  bool HasAnimation(std::string_view name) const;
  bool HasSkin(std::string_view name) const;
  /// False: there is none.
  bool SetSkin(std::string_view name);
  /// Of what plays, in seconds; 0 without it.
  float Length() const { return _track ? _track->Length() : 0; }
  float Time() const { return _track ? _track->Time() : 0; }
  bool Playing() const { return _track && !_track->_over; }

  float TimeScale() const { return _timeScale; }
  void SetTimeScale(float scale) { _timeScale = scale; }
  /// Steps it by hand, times its time scale, also when it is switched off.
  void Advance(float seconds);

  /// The frame's step of all that are on.
  static void StepAll();

 protected:
  void Join();
  void Leave();
  /// Each pixel of its pictures is as large as `unit`.
  void DrawTo(DrawList& list, const Paint& paint, float unit, const Matrix& toWorld, const Colour& tint,
              SlotRange slots = {});

 private:
  friend class SkeletonPart;
  struct News {
    Asset<Track> track;
    bool complete;
  };
  Asset<Track> Make(std::string_view animation, bool loop) const;
  void Take(Asset<Track> track);
  /// Then it keeps its triangles.
  bool StandsStill(float seconds) const;
  void Move(double seconds);
  void SetPose();
  void Tell();

  AUTHORED Asset<SkeletonData> _data;
  AUTHORED std::string _skin;
  AUTHORED std::string _animation;
  AUTHORED bool _loop = true;
  AUTHORED float _timeScale = 1;

  Asset<SkeletonData> _built;
  SkeletonPose _pose;
  Asset<Track> _track;
  std::vector<Asset<Track>> _queue;
  float _mixed = 0;  // seconds since the track has taken over
  Listeners<void()> _complete;
  std::vector<News> _news;
};

}  // namespace engine
