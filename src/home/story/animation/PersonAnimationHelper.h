#pragma once
#include "home/story/animation/AnimationList.h"

/// Plays the requested animations of a person one after the other, and then the idle animation. If the callback at the
/// end of an animation requests another animation, that one plays next, instead of the animations that are still
/// queued.
class PersonAnimationHelper : public Tracked {
 public:
  static constexpr const char* IDLE_ANIM = AnimationList::IDLE_ANIM;

  void Init(Ref<Tessel::Construct::Person> owner);
  void Reset();
  /// Call this once per frame, after DrawableObject::UpdateFrame().
  void UpdateAnimation();

  /// Does nothing if the animation is already playing. An animation that plays backwards ends before the new one
  /// starts.
  void PlayAnimation(const std::string& animName);
  void PlayAnimation(const std::vector<std::string>& animationList);
  /// Plays the animation backwards from its end. Starts at once.
  void PlayReverseAnimation(const std::string& animName);
  /// Skips the queued animations. Their end callbacks are called.
  void ClearPendingQueue();

  /// From now on, plays `replaceAnim` instead of `originAnim`. An empty `replaceAnim` removes the replacement.
  void ReplaceAnimation(const std::string& originAnim, const std::string& replaceAnim);
  std::string GetReplaceAnimName(const std::string& animName) const;

  bool IsAnimationPlaying(const std::string& animName) const;
  /// True if the animation is playing or queued.
  bool IsPlayingOrQueued(const std::string& animName) const;
  /// Returns the name of the current animation, or an empty string.
  PROPERTY std::string CurrentAnimation() const;

  bool IsSwitching = false;  // true from a request until its animation starts

 private:
  const std::string& ReplacementOrSame(const std::string& animName) const;
  bool MustFinishCurrent() const;
  /// Stores the request, and skips the queued animations. Returns false if the end callback of a skipped animation has
  /// requested another animation.
  bool Request(const std::string& target, bool isReverse);
  void PlaySequence(std::span<const std::string> names);
  void PlayAnimationInternal(Shared<AnimationItem> anim);
  /// Ends the current animation, and replaces it with `item`. Returns false if the end callback of the old animation
  /// has requested another animation.
  bool SetCurrentAnimation(Shared<AnimationItem> item);

  Ref<Tessel::Construct::Person> _owner;
  Shared<AnimationItem> _currentAnim;
  Shared<AnimationItem> _targetAnim;  // the latest request; each request creates a new item
  bool _currentAnimFinished = false;  // the queue is empty, and the idle animation plays
  Table<std::string, std::string> _animReplaceDict;
  AnimationList _animQueue;
};
