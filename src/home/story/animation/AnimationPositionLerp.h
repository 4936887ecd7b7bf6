#pragma once

namespace engine {
class Animator;
}

/// Bends an animated way, stretch by stretch, onto places that are only known in play. Several may share an animator:
/// it is switched off while any of them plays, and moved once a frame.
class AnimationPositionLerp : public Component {
 public:
  void SetRealPosition(int index, Vector3 worldPosition);
  void PlayAnimator();
  /// Shows the way as it was authored.
  void PlayAnimatorTest();
  /// Joins an animator that is in the state already.
  void OnAnimatorPlay(bool isDebug = false);
  void StopAnimator();
  /// One step, for who moves the animator himself.
  void DoPositionLerp();

  /// Counted: the animator runs by itself again when all have let go.
  static void DisableAnimator(Ref<Animator> animator);
  static void EnableAnimator(Ref<Animator> animator);

  Ref<Animator> LerpAnimator;  // the object's own when unset
  std::string AnimationName;
  std::vector<int> RecordNormalFrame{0, 60};  // of the key points
  std::vector<Vector3> RecordPosition;        // where the animation puts them
  std::vector<Vector3> RealPosition;          // where they are wanted, in the parent's space

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  struct Hold {
    int count = 0;
    int64_t movedIn = -1;  // a frame
  };
  static Hold& HoldOf(Ref<Animator> animator);
  bool FindAnimator();
  void SetPlaying(bool playing);

  static inline std::vector<std::pair<Ref<Animator>, Hold>> _holds;
  bool _playing = false;
};
