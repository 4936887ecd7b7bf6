#pragma once
#include "engine/motion/Timeline.h"

/// Clip in a story's timeline that opens a comic.
class ComicBehaviour : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;
  void OnBehaviourPause() override;
  void ProcessFrame(float weight) override;

  std::string ComicId;
  bool hasToPause = false;  // the story waits at the clip's end until the player closes the comic
  bool clipPlayed = false;
  bool pauseScheduled = false;
  Ref<Director> director;
};

class ComicClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  ComicBehaviour Template;
};

/// Comic clips don't need this track: in timeline files they can be on any track.
class ComicTrack : public TimelineTrack {};
