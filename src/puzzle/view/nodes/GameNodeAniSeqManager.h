#pragma once
#include "engine/motion/tweens/Tween.h"

/// Knows the small motions of pieces by view and kind, so that anybody can stop them. Stopping gives how many there
/// were.
class GameNodeAniSeqManager {
 public:
  enum class SeqAniType { Dither, Blast, Hint, Wind, Count };

  /// A new one, beside any that runs. When it has run out, a piece at rest stands exactly on its cell.
  static Sequence GetAnimationSequence(Ref<SceneObject> view, SeqAniType type);
  static bool IsPlayingTween(Ref<SceneObject> view, SeqAniType type);
  static int KillSeq(Ref<SceneObject> view, SeqAniType type, bool complete = false);
  static int KillSeqArray(Ref<SceneObject> view, const std::vector<SeqAniType>& types);
  static int KillSeqInSwitch(Ref<SceneObject> view);
  static int KillSeqInDrop(Ref<SceneObject> view);
  static int KillAllSeqControled(Ref<SceneObject> view);
};
