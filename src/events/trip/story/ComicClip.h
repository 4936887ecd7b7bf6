#pragma once
#include "engine/motion/Timeline.h"

/// Opens a comic when the story reaches its clip.
class ComicBehaviour : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;
  void OnBehaviourPause() override;
  void ProcessFrame(float weight) override;

  std::string ComicId;
  bool hasToPause = false;  // the story waits at the clip's end until the comic is closed
  bool clipPlayed = false;
  bool pauseScheduled = false;
  Ref<Director> director;
};

class ComicClip : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director> director) const override;

  ComicBehaviour Template;
};

/// In a file, any track holds such clips.
class ComicTrack : public TimelineTrack {};
