#pragma once
#include "config/sheets/home/AnimationKeyFrameSheet.h"

class OverrideAnimatorForPerson;
namespace Tessel::Construct {
class DrawableModel;
}

/// Follows the playback time of a model's animation, and collects the key frames that it passes. Also works for loops
/// and for animations that play backwards.
class AnimationKeyObserver : public Tracked {
 public:
  static constexpr float FRAME_TO_TIME = 1.0f / 30;

  AnimationKeyObserver(Ref<OverrideAnimatorForPerson> animator, std::string drawableId);
  static RowGroup<AnimationKeyFrameData> GetAnimationKeyFrameWrap(const std::string& drawableId,
                                                                  const std::string& animName);

  void OnAnimationStartPlay(const std::string& animName, float startTime);
  void UpdateCheck(float deltaTime);
  /// Continues from another time of the animation. The key frames in between are skipped.
  void SetTime(float time);

  /// Returns the names of the key frames that the last UpdateCheck() has passed, without duplicates.
  PROPERTY std::vector<std::string> CurrentEvents() const;
  /// Returns the key frames that the last UpdateCheck() has passed. If several have the same name, only the first one
  /// is included.
  const std::vector<Shared<const AnimationKeyFrameData>>& LastPassedKeys() const;
  /// Returns true if the last UpdateCheck() has passed this key frame.
  bool IsKeyTrigger(const std::string& keyName) const;
  /// Returns null if the last UpdateCheck() hasn't passed this key frame.
  Shared<const AnimationKeyFrameData> GetKeyInfo(const std::string& keyName) const;

  /// If an animation that plays backwards ends early, hides the props that the remaining part would have hidden.
  void TriggerLeftTriggers(Tessel::Construct::DrawableModel& model, const std::string& animName, bool isReverse);

  float AnimationScale = 1;

 private:
  /// Returns the length of the current animation in seconds if it is a loop, otherwise 0. Also returns 0 while the
  /// animation is still being blended in.
  float LoopLength() const;
  void Collect(float from, float to);

  Ref<OverrideAnimatorForPerson> _animator;
  std::string _drawableId;
  std::string _animName;
  std::string _mirrorName;
  float _time = 0;
  RowGroup<AnimationKeyFrameData> _rows;
  std::vector<Shared<const AnimationKeyFrameData>> _currentKeys;
  std::vector<Shared<const AnimationKeyFrameData>> _remainingKeys;
};
