#include "engine/motion/skeletons/Skeleton.h"

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Actives.h"

namespace engine {
namespace {
Actives<Skeleton>& All() {
  static Actives<Skeleton> all;
  return all;
}
}  // namespace

Track::Track(Asset<SkeletonData> data, const SkeletonAnimation& animation, bool loops)
    : _data(std::move(data)), _animation(&animation), _loops(loops && animation.length > 0) {}

double Track::Move(double seconds) {
  double to = _time + seconds;
  _time = std::clamp<double>(to, 0, Length());
  return to - Length();
}

void Skeleton::StepAll() {
  All().Each("a skeleton", [](Skeleton& one) { one.Advance(Clock::Delta()); });
}
void Skeleton::StartStepping() { All().Add(*this); }
void Skeleton::StopStepping() { All().Remove(*this); }

bool Skeleton::Initialise(bool overwrite) {
  if (IsInitialised() && !overwrite) return true;
  _builtData = _data;
  _track = nullptr;
  _queue.clear();
  if (!_builtData) return false;
  _pose.SetRestPose(*_builtData);
  if (!_skin.empty()) SetSkin(_skin);
  if (!_animation.empty()) StartTrack(MakeTrack(_animation, _loop));
  UpdatePose();
  return true;
}

bool Skeleton::HasAnimation(std::string_view name) const { return IsInitialised() && _builtData->Animation(name); }

bool Skeleton::HasSkin(std::string_view name) const {
  return IsInitialised() && std::ranges::count(_builtData->Skins(), name, &SkeletonSkin::name) > 0;
}

bool Skeleton::SetSkin(std::string_view name) {
  if (!HasSkin(name)) return false;
  _pose.SetSkin(*std::ranges::find(_builtData->Skins(), name, &SkeletonSkin::name));
  return true;
}

Asset<Track> Skeleton::MakeTrack(std::string_view name, bool loop) const {
  if (!IsInitialised()) return {};
  const SkeletonAnimation* animation = _builtData->Animation(name);
  if (animation) return Asset<Track>::Make(_builtData, *animation, loop);
  Log::Warning("the skeleton {} has no animation {}", _builtData->Name(), name);
  return {};
}

Ref<Track> Skeleton::Play(std::string_view animation, bool loop) {
  Asset<Track> track = MakeTrack(animation, loop);
  if (!track) return {};
  _queue.clear();
  StartTrack(track);
  return track;
}

Ref<Track> Skeleton::Queue(std::string_view animation, bool loop) {
  if (!_track) return Play(animation, loop);
  Asset<Track> track = MakeTrack(animation, loop);
  if (track) _queue.push_back(track);
  return track;
}

void Skeleton::SwitchAnimation(std::string_view name) {
  if (name == AnimationName()) return;
  if (!name.empty()) {
    Play(name, _loop);
    return;
  }
  _track = nullptr;
  _queue.clear();
}

void Skeleton::SetLoops(bool loops) {
  _loop = loops;
  if (_track) _track->_loops = loops && _track->Length() > 0;
}

void Skeleton::Restart() {
  if (!_track) return;
  Play(AnimationName(), _track->Loops());
  _blendSeconds = std::numeric_limits<float>::infinity();  // don't blend with the last pose
  UpdatePose();
}

void Skeleton::StartTrack(Asset<Track> track) {
  _blendSeconds = _track ? 0 : std::numeric_limits<float>::infinity();
  _pose.StoreBlendStart();
  _track = std::move(track);
}

void Skeleton::Advance(float seconds) {
  if (!IsInitialised() || !_track || StaysStillFor(seconds)) return;
  AdvanceTracks(static_cast<double>(seconds) * _timeScale);
  UpdatePose();
  RaisePendingEvents();
}

bool Skeleton::StaysStillFor(float seconds) const {
  return _track->_begun && _queue.empty() && _blendSeconds >= _builtData->Mix() && (seconds == 0 || _track->_over);
}

void Skeleton::AdvanceTracks(double seconds) {
  while (true) {
    _blendSeconds += static_cast<float>(seconds);
    if (!std::exchange(_track->_begun, true)) _pendingEvents.push_back({_track, false});
    double left = _track->_over ? seconds : _track->Move(seconds);
    if (left < 0) return;
    if (!_track->_over) _pendingEvents.push_back({_track, true});
    if (!_queue.empty()) {
      StartTrack(_queue.front());
      _queue.erase(_queue.begin());
    } else if (_track->_loops) {
      _track->_time = 0;
    } else {
      _track->_over = true;
      return;
    }
    seconds = left;
  }
}

void Skeleton::UpdatePose() {
  if (!_track) return;
  float mix = _builtData->Mix();
  _pose.Set(*_track->_animation, _track->Time(), mix > 0 ? std::min(_blendSeconds / mix, 1.0f) : 1);
}

void Skeleton::RaisePendingEvents() {
  if (_pendingEvents.empty()) return;
  std::vector<PendingTrackEvent> news = std::move(_pendingEvents);
  for (const PendingTrackEvent& one : news) {
    (one.complete ? one.track->_complete : one.track->_started).Raise();
    if (one.complete) _complete.Raise();
  }
  news.clear();
  if (_pendingEvents.empty()) _pendingEvents = std::move(news);  // keeps the memory of this list for later
}

void Skeleton::DrawTo(DrawList& list, const Paint& paint, float unit, const Matrix& toWorld, const Colour& tint,
                      SlotRange slots) {
  if (_builtData) _pose.DrawTo(list, paint, unit, toWorld, tint, slots);
}

}  // namespace engine
