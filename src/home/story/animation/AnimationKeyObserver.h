#pragma once
#include "config/sheets/home/AnimationKeyFrameSheet.h"

class OverrideAnimatorForPerson;
namespace Tessel::Construct {
class DrawableModel;
}

/// Follows the time of a model's animation, forwards, backwards and round its loops, and tells the keys that it passes.
class AnimationKeyObserver : public Tracked {
 public:
  static constexpr float FRAME_TO_TIME = 1.0f / 30;

  AnimationKeyObserver(Ref<OverrideAnimatorForPerson> animator, std::string drawableId);
  static RowGroup<AnimationKeyFrameData> GetAnimationKeyFrameWrap(const std::string& drawableId,
                                                                  const std::string& animName);

  void OnAnimationStartPlay(const std::string& animName, float startTime);
  void UpdateCheck(float deltaTime);
  void SetTime(float time);

  /// The keys of the last check, each once.
  PROPERTY std::vector<std::string> CurrentEvents() const;
  /// The first row of each of them.
  const std::vector<Shared<const AnimationKeyFrameData>>& CurrentKeys() const;
  bool IsKeyTrigger(const std::string& keyName) const;
  Shared<const AnimationKeyFrameData> GetKeyInfo(const std::string& keyName) const;

  /// A reverse play that is left early still takes away the props that it had not come to.
  void TriggerLeftTriggers(Tessel::Construct::DrawableModel& model, const std::string& animName, bool isReverse);

  float AnimationScale = 1;

 private:
  /// The length of what plays, when it loops and has taken over; else 0.
  float LoopLength() const;
  void Collect(float from, float to);

  Ref<OverrideAnimatorForPerson> _animator;
  std::string _drawableId;
  std::string _animName;
  std::string _mirrorName;
  float _time = 0;
  RowGroup<AnimationKeyFrameData> _rows;
  std::vector<Shared<const AnimationKeyFrameData>> _hit;
  std::vector<Shared<const AnimationKeyFrameData>> _notHit;
};
