#pragma once
#include <limits>

#include "engine/motion/tweens/Tween.h"

namespace engine {

/// What a tween changes; two tweens of one property replace each other on request, but for "other" ones, which may be
/// anything.
enum class MotionOf : uint8_t { Other, Place, Scale, Turn, Size, Colour, Fill, Scroll };

/// A tween at work. Whoever moves it tells the time since it began; a sequence may also move its members back.
class Motion : public Operation::State {
 public:
  static constexpr float ToTheEnd = std::numeric_limits<float>::infinity();

  explicit Motion(float seconds) : length(seconds) {}

  /// True when nothing of it lies behind that moment. An endless one never gets there.
  bool MoveTo(float time);
  /// Back to where it began, so that another pass of its sequence begins it anew.
  void Rewind();
  /// Over without a word, for the objects it would tell may be gone.
  virtual void Silence() { ended = true; }
  /// Stops what is still under way inside it.
  virtual void CutMembers() {}
  /// With all passes; an endless one counts once.
  float WholeLength() const { return delay + Length() * static_cast<float>(std::max(passes, 1)); }
  virtual float Length() const { return length; }
  virtual bool Gone() const { return (targeted && !target) || (owned && !owner); }
  /// Has a target whose end would end a sequence.
  virtual bool HasTarget() const { return targeted; }

  float length;
  Ref<SceneObject> target, owner;
  bool targeted = false, owned = false;
  MotionOf property = MotionOf::Other;
  int part = 0;  // the component it changes, where an object may have several with this property
  Ease ease = EaseKind::Default;
  std::string id;
  float delay = 0, time = 0;
  int passes = 1;
  bool backAndForth = false, paused = false;
  bool member = false;   // of a sequence, which moves it
  bool jumping = false;  // to its end, which its own callbacks may ask for again
  Callback<void()> whenStarted, whenStepped, whenComplete, whenOver;

 protected:
  virtual void Read() {}                // the values it starts from
  virtual void Write(float share) = 0;  // of the way, eased
  virtual void BeginPass() {}           // the way begins anew, from the same values

 private:
  float ShareAtEndOf(int pass) const { return backAndForth && pass % 2 ? 0.0f : 1.0f; }

  void WriteSafely(float share);

  bool _started = false, _read = false;
  int _pass = 0;
};

/// Hands a new motion to the frame's next tween step.
Tween Launch(std::shared_ptr<Motion> motion);
/// Its end has come by itself: it is over, then it tells so.
void Complete(Motion& motion);
/// It is stopped where it stands, and tells that it is over.
void Cut(Motion& motion);

}  // namespace engine
