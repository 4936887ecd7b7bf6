#pragma once

namespace engine {
class Animator;
}

/// Adapts an animated movement to positions that are only known at run time. Key points divide the movement into
/// sections. Each section is moved and stretched so that it begins and ends at the real positions of its two key
/// points. Several of these components can share an animator. The animator is disabled while one of them plays, and
/// they advance it once per frame.
class AnimationPositionLerp : public Component {
 public:
  void SetRealPosition(int index, Vector3 worldPosition);
  void PlayAnimator();
  /// Starts the animation at its recorded positions.
  void PlayAnimatorTest();
  /// Call this after another component has started the animation. From then on, moves the object along the real
  /// positions instead of the recorded ones.
  void OnAnimatorPlay(bool isDebug = false);
  /// Stops moving the object to its real positions. The animator continues on its own.
  void StopAnimator();
  /// Moves this object to its real position at the current time of the animation. This happens automatically in each
  /// frame. Only callers that advance the animator themselves must call it.
  void DoPositionLerp();

  /// Calls are counted: the animator is enabled again when EnableAnimator() was called as often as DisableAnimator().
  static void DisableAnimator(Ref<Animator> animator);
  static void EnableAnimator(Ref<Animator> animator);

  Ref<Animator> LerpAnimator;  // null: the animator of this object
  std::string AnimationName;
  std::vector<int> RecordNormalFrame{0, 60};  // frame numbers of the key points
  std::vector<Vector3> RecordPosition;        // where the key points are in the recorded animation
  std::vector<Vector3> RealPosition;          // where they must be in the scene, in the parent's space

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  struct AnimatorHold {
    int count = 0;
    int64_t advancedInFrame = -1;  // the frame in which the animator was last advanced
  };
  static AnimatorHold& GetOrAddHold(Ref<Animator> animator);
  bool FindAnimator();
  void SetPlayingInsteadOfAnimator(bool playing);

  static inline std::vector<std::pair<Ref<Animator>, AnimatorHold>> _holds;
  bool _playing = false;
};
