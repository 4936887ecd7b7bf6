#pragma once
#include "home/story/animation/AnimationList.h"

/// Plays what a person is asked for, one animation after the other, and the idle when nothing is left. When the end
/// callback of an animation asks for another one, that later request wins.
class PersonAnimationHelper : public Tracked {
 public:
  static constexpr const char* IDLE_ANIM = AnimationList::IDLE_ANIM;

  void Init(Ref<Tessel::Construct::Person> owner);
  void Reset();
  /// Once a frame, after the drawable's.
  void UpdateAnimation();

  /// What plays already is not begun anew; what plays backwards ends first.
  void PlayAnimation(const std::string& animName);
  void PlayAnimation(const std::vector<std::string>& animationList);
  /// From its end, at once.
  void PlayReverseAnimation(const std::string& animName);
  /// The pending ones are skipped, with their end callbacks.
  void ClearPendingQueue();

  /// An empty replacement takes it back.
  void ReplaceAnimation(const std::string& originAnim, const std::string& replaceAnim);
  std::string GetReplaceAnimName(const std::string& animName) const;

  bool IsAnimationPlaying(const std::string& animName) const;
  /// It is the current one, or pending.
  bool IsDue(const std::string& animName) const;
  /// Empty when there is none.
  PROPERTY std::string CurrentAnimation() const;

  bool IsSwitching = false;  // from a request until its animation starts

 private:
  const std::string& Replaced(const std::string& animName) const;
  bool MustWait() const;
  /// False when a callback has asked for something else meanwhile.
  bool Request(const std::string& target, bool isReverse);
  void PlayInTurn(std::span<const std::string> names);
  void PlayAnimationInternal(Shared<AnimationItem> anim);
  /// False like Request.
  bool SetCurrentAnimation(Shared<AnimationItem> item);

  Ref<Tessel::Construct::Person> _owner;
  Shared<AnimationItem> _currentAnim;
  Shared<AnimationItem> _targetAnim;  // another one for each request
  bool _currentAnimFinished = false;  // the idle has taken over
  Table<std::string, std::string> _animReplaceDict;
  AnimationList _animQueue;
};
