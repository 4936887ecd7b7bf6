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
  /// What has begun to play backwards; a skipped one would never end.
  virtual bool MustPlayToEnd() const;
  /// On the body and on all that it holds.
  virtual void Play(Tessel::Construct::Person& person);
  /// It is skipped.
  virtual void JumpToEnd(AnimationList& list, Tessel::Construct::Person& person);
  virtual bool IsFinished(const PersonAnimationHelper& helper) const;

  bool Equals(const AnimationItem& other) const;
  void SetAnimScale(Tessel::Construct::Person& person) const;
  /// A walk or run keeps step with the person's speed.
  void SetMoveScale(Tessel::Construct::Person& person) const;

  std::string animName;
  bool isReverse = false;
  std::string reverseAnim;  // played backwards when the person leaves this pose; may be empty

 protected:
  bool _played = false;
};
