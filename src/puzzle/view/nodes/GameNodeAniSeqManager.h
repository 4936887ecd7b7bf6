#pragma once
#include "engine/motion/tweens/Tween.h"

/// Starts and stops the small animations of pieces. An animation is identified by view and type, so any code can stop
/// it. The Kill functions return how many animations they have stopped.
class GameNodeAniSeqManager {
 public:
  enum class SeqAniType { Dither, Blast, Hint, Wind, Count };

  /// Creates a new sequence. Sequences that are already running continue. When the view's last sequence ends, an idle
  /// piece is placed exactly on its cell.
  static Sequence GetAnimationSequence(Ref<SceneObject> view, SeqAniType type);
  static bool IsPlayingTween(Ref<SceneObject> view, SeqAniType type);
  static int KillSeq(Ref<SceneObject> view, SeqAniType type, bool complete = false);
  static int KillSeqArray(Ref<SceneObject> view, const std::vector<SeqAniType>& types);
  /// Stops the animations that must not go on while the piece is swapped: landing bounce and hint.
  static int KillSeqInSwitch(Ref<SceneObject> view);
  /// Stops the animations that must not go on while the piece falls. These are all types.
  static int KillSeqInDrop(Ref<SceneObject> view);
  static int KillAllSeqControled(Ref<SceneObject> view);
};
