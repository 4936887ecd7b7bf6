#pragma once

namespace engine {
class Animator;
}

/// Adapts an animated movement to positions that are only known at run time. Key points divide the movement into
/// sections, and each section is mapped to the real positions of its ends. Several of these components can share an
/// animator. The animator is disabled while one of them plays, and they advance it once per frame.
class AnimationPositionLerp : public Component {
 public:
  void SetRealPosition(int index, Vector3 worldPosition);
  void PlayAnimator();
  /// Starts the animation without adapting its positions.
  void PlayAnimatorTest();
  /// Starts adapting the positions if the animator is already playing the animation.
  void OnAnimatorPlay(bool isDebug = false);
  void StopAnimator();
  /// Moves this object to the adapted position for the animation's current time. For callers that advance the animator
  /// themselves.
  void DoPositionLerp();

  /// Calls are counted: the animator is enabled again when EnableAnimator() was called as often as DisableAnimator().
  static void DisableAnimator(Ref<Animator> animator);
  static void EnableAnimator(Ref<Animator> animator);

  Ref<Animator> LerpAnimator;  // null: the animator of this object
  std::string AnimationName;
  std::vector<int> RecordNormalFrame{0, 60};  // frame numbers of the key points
  std::vector<Vector3> RecordPosition;        // positions of the key points in the animation
  std::vector<Vector3> RealPosition;          // real positions of the key points, in the parent's space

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
  void SetPlaying(bool playing);

  static inline std::vector<std::pair<Ref<Animator>, AnimatorHold>> _holds;
  bool _playing = false;
};
