#pragma once
#include "engine/motion/Timeline.h"

/// Clip in a story's timeline that opens a comic.
class ComicBehaviour : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;
  void OnBehaviourPause() override;
  /// Opens the comic when the clip begins. Does nothing in later frames.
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

/// The game doesn't use this type, because comic clips can be on any track. It exists because scripts may refer to it.
class ComicTrack : public TimelineTrack {};
