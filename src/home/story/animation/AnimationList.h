#pragma once
#include "home/story/animation/AnimationItem.h"

class AnimationStateInfoData;
class AnimationStateInfoSheet;

/// The queue of animations that a person has to play. Enqueue() also adds the transitions that AnimationStateInfoSheet
/// requires: out of the current pose, and into the new one.
class AnimationList {
 public:
  static constexpr const char* IDLE_ANIM = "zhanli";

  static bool IsTurn(const std::string& name);

  void Init();
  void Reset();
  PROPERTY int Count() const;
  bool Has(const std::string& name) const;

  void Enqueue(const std::string& name);
  /// Adds an animation that plays backwards. The person's current pose is forgotten, so no transition out of it will
  /// play.
  void EnqueueReverseAnim(const std::string& name);
  /// Removes and returns the first animation, or returns null if the queue is empty. With `addReverseToList`, its
  /// reverse animation will play when the person leaves the new pose.
  Shared<AnimationItem> Dequeue(bool addReverseToList);
  /// Returns the idle animation of the current pose.
  Shared<AnimationItem> GetIdleAnim() const;

  /// The animation will be played backwards when the person leaves their current pose.
  void ReEnqueueAutoReverseAnim(const AnimationItem& item);
  void PushReverseAnimIfHas(const AnimationStateInfoData& row);

 private:
  /// Returns the animation's data from AnimationStateInfoSheet, or empty data if the sheet doesn't contain it.
  const AnimationStateInfoData& RowOf(const std::string& name) const;
  void EnqueueReverseAnimations(const std::string& required);
  /// `reverseAnim` is played backwards when the person leaves the pose of this animation. It may be empty.
  void EnqueueAnimInternal(const std::string& name, bool isReverse, const std::string& reverseAnim = "");

  Shared<const AnimationStateInfoSheet> _sheet;
  std::vector<Shared<AnimationItem>> _pending;
  std::vector<std::string> _reverseStack;
  std::string _lastRequired;
  std::string _lastLoop;
};
