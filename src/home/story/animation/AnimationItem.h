#pragma once

class AnimationList;
class PersonAnimationHelper;
namespace Tessel::Construct {
class Person;
}

/// One animation in a person's queue.
class AnimationItem {
 public:
  AnimationItem(std::string name, bool reverse);
  virtual ~AnimationItem() = default;

  virtual std::string ToString() const;
  /// True if the animation plays backwards and has already started. Such an animation must not be interrupted.
  virtual bool MustPlayToEnd() const;
  /// Plays the animation on the person's body and on all props that they hold.
  virtual void Play(Tessel::Construct::Person& person);
  /// Called instead of Play() if the animation is skipped. Doesn't change the person's pose.
  virtual void JumpToEnd(AnimationList& list, Tessel::Construct::Person& person);
  virtual bool IsFinished(const PersonAnimationHelper& helper) const;

  bool Equals(const AnimationItem& other) const;
  /// Sets the playback direction: backwards if `isReverse` is true.
  void SetAnimScale(Tessel::Construct::Person& person) const;
  /// Adapts the playback speed of walk and run animations to the person's speed.
  void SetMoveScale(Tessel::Construct::Person& person) const;

  std::string animName;
  bool isReverse = false;
  std::string reverseAnim;  // played backwards when the person leaves this pose; may be empty

 protected:
  bool _hasStarted = false;
};
