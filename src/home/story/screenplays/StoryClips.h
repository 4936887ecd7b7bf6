// Timeline clips for stories.
#pragma once
#include "engine/motion/Director.h"

/// Base class of the clips in a story's timeline. A timeline calls OnBehaviourPause() when a clip ends or is paused,
/// but also once before it starts. This class ignores the call before the start.
class TesselPlayableBehaviourBase : public ClipBehaviour {
 public:
  void OnGraphStart(Ref<Director> director) override;
  void OnBehaviourPlay() override;
  void OnBehaviourPause() override;

 protected:
  virtual void OnBehaviourPlayInRuntime();
  virtual void OnBehaviourPauseInRuntime();

  Ref<Director> _director;
  bool _isBehaviourPlayed = false;
};

/// A clip on a timeline track. Each playback gets its own copy of `Template`.
template <class T>
class TesselPlayableAssetBase : public TimelineClip {
 public:
  Shared<ClipBehaviour> CreatePlayable(Ref<Director>) const override { return std::make_shared<T>(Template); }

  T Template;
};

class ShowComicClip : public TesselPlayableBehaviourBase {
 public:
  void OnComicEnd(std::string comicId);

  bool waitUtilEnd = true;  // pauses the timeline at the clip's end until the comic is closed
  std::string ComicId;

 protected:
  void OnBehaviourPlayInRuntime() override;
  void OnBehaviourPauseInRuntime() override;

 private:
  bool _isComicEnd = false;
};

class PlayAnimationClip : public TesselPlayableBehaviourBase {
 public:
  std::string personName;
  std::string animName;

 protected:
  void OnBehaviourPlayInRuntime() override;
};

class PrintLogClip : public TesselPlayableBehaviourBase {
 public:
  void OnPlayableDestroy() override;

  std::string logText;

 protected:
  void OnBehaviourPlayInRuntime() override;
  void OnBehaviourPauseInRuntime() override;
};

class ShowComicAsset : public TesselPlayableAssetBase<ShowComicClip> {};
class PlayAnimationAsset : public TesselPlayableAssetBase<PlayAnimationClip> {};
class PrintLogAsset : public TesselPlayableAssetBase<PrintLogClip> {};
