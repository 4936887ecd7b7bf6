#pragma once
#include "engine/core/DataAsset.h"
#include "engine/core/Shared.h"

namespace engine {

class Director;

/// What one clip does in one play. The notices come in this order.
class ClipBehaviour : public Tracked {
 public:
  virtual void OnPlayableCreate() {}
  virtual void OnGraphStart(Ref<Director> director);
  /// Once before the clip is first reached; then when the play head leaves it, or the director pauses inside it.
  virtual void OnBehaviourPause() {}
  /// The play head enters it, or the director resumes inside it.
  virtual void OnBehaviourPlay() {}
  /// Each frame inside it.
  virtual void ProcessFrame(float weight);
  virtual void OnGraphStop() {}
  virtual void OnPlayableDestroy() {}
};

/// A stretch of a track. Its kinds are classes of the game.
class TimelineClip {
 public:
  virtual ~TimelineClip() = default;
  /// A fresh one for each play.
  virtual Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const = 0;

  float Start = 0, Length = 0;  // seconds
  float EaseIn = 0;             // in which its weight rises from 0 to 1
};

struct TimelineTrack {
  std::string Name;
  std::vector<Shared<TimelineClip>> Clips;  // in a file: { "type": "CamControlClip", "fields": { … } }
};

class Timeline : public DataAsset {
 public:
  /// To the end of its last clip, if that is later.
  float WholeLength() const;

  float Length = 0;  // seconds
  std::vector<TimelineTrack> Tracks;
};

}  // namespace engine
