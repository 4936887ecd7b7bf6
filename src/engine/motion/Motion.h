#pragma once
#include <limits>

#include "engine/motion/tweens/Tween.h"

namespace engine {

/// The property that a tween changes. Tween::Replacing() stops other tweens of the same property, except for Other,
/// which can be any value.
enum class MotionProperty : uint8_t { Other, Place, Scale, Turn, Size, Colour, Fill, Scroll };

/// A running tween. MoveToAndCheckEnd() sets the time since its start. A sequence may also move its tweens back.
class Motion : public Awaitable::State {
 public:
  static constexpr float ToTheEnd = std::numeric_limits<float>::infinity();

  explicit Motion(float seconds) : length(seconds) {}

  /// Moves to this time. Returns true if the tween has reached its end. An endless tween never does.
  bool MoveToAndCheckEnd(float time);
  /// Goes back to the start. Used when the sequence of this tween is repeated.
  void Rewind();
  /// Ends the tween, but doesn't call its callbacks: the objects that they use may already be destroyed.
  virtual void EndSilently() { ended = true; }
  /// A sequence overrides this, and stops all its tweens that are still running.
  virtual void StopMembers() {}
  /// Returns the delay and the length of all passes. An endless tween counts as one pass.
  float WholeLength() const { return delay + Length() * static_cast<float>(std::max(passes, 1)); }
  /// Returns the length of one pass, without the delay.
  virtual float Length() const { return length; }
  /// Returns true if the object that the tween changes, or the object that owns the tween, was destroyed.
  virtual bool IsOrphaned() const { return (targeted && !target) || (owned && !owner); }
  /// True if the tween changes an object. Pauses and calls don't. A sequence ends when all objects that its tweens
  /// change are destroyed, even if it still contains pauses and calls.
  virtual bool ChangesObject() const { return targeted; }

  float length;
  Ref<SceneObject> target, owner;
  bool targeted = false, owned = false;
  MotionProperty property = MotionProperty::Other;
  int componentId = 0;  // id of the changed component; an object may have several components with this property
  Ease ease = EaseKind::Default;
  std::string id;
  float delay = 0, time = 0;
  int passes = 1;
  bool backAndForth = false, paused = false;
  bool member = false;   // belongs to a sequence, which moves it
  bool jumping = false;  // is being moved to its end; prevents recursion through its callbacks
  Callback<void()> whenStarted, whenStepped, whenComplete, whenOver;

 protected:
  virtual void ReadStartValues() {}             // called once, when the tween first moves
  virtual void ApplyProgress(float share) = 0;  // `share` is the eased progress
  virtual void ResetForNextPass() {}            // starts another pass from the same start values

 private:
  float ShareAtEndOf(int pass) const { return backAndForth && pass % 2 ? 0.0f : 1.0f; }

  void ApplyEasedProgress(float share);

  bool _started = false, _hasStartValues = false;
  int _pass = 0;
};

/// Starts a tween. It first moves in the next tween step.
Tween Launch(std::shared_ptr<Motion> motion);
/// Ends a tween that has reached its end, and calls whenComplete and whenOver.
void CompleteWithoutMoving(Motion& motion);
/// Stops a tween where it is, and calls whenOver.
void StopMotion(Motion& motion);

}  // namespace engine
