#pragma once
#include "engine/core/DataAsset.h"
#include "engine/core/Shared.h"

namespace engine {

class Director;

/// Runs one clip while a timeline plays. The callbacks are called in the order of their declaration.
class ClipBehaviour : public Tracked {
 public:
  virtual void OnPlayableCreate() {}
  virtual void OnGraphStart(Ref<Director> director);
  /// Called before the timeline starts. Also called when the clip ends, or when the director pauses inside the clip.
  virtual void OnBehaviourPause() {}
  /// Called when the clip starts, or when the director resumes inside the clip.
  virtual void OnBehaviourPlay() {}
  /// Called in each frame of the clip. `weight` rises from 0 to 1 in the first EaseIn seconds.
  virtual void ProcessFrame(float weight);
  virtual void OnGraphStop() {}
  virtual void OnPlayableDestroy() {}
};

/// One clip on a track. The game has a class for each type of clip.
class TimelineClip {
 public:
  virtual ~TimelineClip() = default;
  /// Returns a new behaviour. Called each time the timeline is played.
  virtual Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const = 0;

  float Start = 0, Length = 0;  // in seconds
  float EaseIn = 0;             // seconds in which the weight rises from 0 to 1
};

struct TimelineTrack {
  std::string Name;
  std::vector<Shared<TimelineClip>> Clips;  // in a file: { "type": "CamControlClip", "fields": { … } }
};

class Timeline : public DataAsset {
 public:
  /// Returns Length, or the end of the last clip if that is later.
  float WholeLength() const;

  float Length = 0;  // in seconds
  std::vector<TimelineTrack> Tracks;
};

}  // namespace engine
