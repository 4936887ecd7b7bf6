#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/objects/SceneObject.h"
#include "engine/core/time/Awaitable.h"
#include "engine/motion/tweens/Easing.h"

namespace engine {

class Motion;

/// A value that changes over game time. The change begins in the next tween step. This object is a handle: after the
/// end of the tween its methods do nothing. A routine can wait for the tween, and continues whether it was completed or
/// stopped.
class Tween : public Awaitable {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion);

  Tween& Eased(Ease ease);
  Tween& Eased(EaseKind kind) { return Eased(Ease(kind)); }
  Tween& Eased(const Curve& curve) { return Eased(Ease(curve)); }
  Tween& Delayed(float seconds);
  /// Several tweens can have the same name.
  Tween& Named(std::string id);
  /// Stops other tweens of the same property and target, except those in sequences.
  Tween& Replacing();
  /// -1 passes: repeats without end and is never complete.
  Tween& Repeated(int passes, bool backAndForth = false);
  /// Stops the tween when this object is destroyed. Needed for tweens that have no target.
  Tween& OwnedBy(Ref<SceneObject> owner);

  Tween& WhenStarted(Callback<void()> call);
  Tween& WhenStepped(Callback<void()> call);
  /// Called when the tween has reached its end, or was stopped with `jumpToEnd`.
  Tween& WhenComplete(Callback<void()> call);
  /// Called when the tween has reached its end or was stopped. Not called if its target was destroyed, or by
  /// EndAllSilently().
  Tween& WhenCompleteOrStopped(Callback<void()> call);

  void Stop(bool jumpToEnd = false);
  void SetPaused(bool paused);
  /// Called by a sequence that takes over the tween. From then on, only the sequence moves the tween. Returns null if
  /// the tween has ended or is already in a sequence.
  std::shared_ptr<Motion> MoveIntoSequence();

 protected:
  Motion* At() const;
};

/// Plays tweens, pauses and calls, one after another or at the same time. A tween that is added no longer runs by
/// itself.
class Sequence : public Tween {
 public:
  Sequence();
  /// Starts the tween when everything added before has ended.
  Sequence& Append(Tween tween);
  /// Starts the tween at the same time as the one added last.
  Sequence& Together(Tween tween);
  Sequence& Insert(float at, Tween tween);
  /// Appends a pause to the sequence. Doesn't pause the sequence itself.
  Sequence& Pause(float seconds);
  /// Appends a call to the sequence. Doesn't call the function now.
  Sequence& Call(Callback<void()> call);
  float Length() const;
};

}  // namespace engine
