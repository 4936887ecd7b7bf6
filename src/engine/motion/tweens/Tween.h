#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/objects/SceneObject.h"
#include "engine/core/types/Operation.h"
#include "engine/motion/tweens/Easing.h"

namespace engine {

class Motion;

/// A change over game time. Making one moves nothing: it takes part from the next tween step on. This is a handle: once
/// the tween is over, calls do nothing. A routine can wait for it and goes on after every kind of end.
class Tween : public Operation {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion);

  Tween& Eased(Ease ease);
  Tween& Eased(EaseKind kind) { return Eased(Ease(kind)); }
  Tween& Eased(const Curve& curve) { return Eased(Ease(curve)); }
  Tween& Delayed(float seconds);
  /// Several may share a name.
  Tween& Named(std::string id);
  /// Stops the target's other stand-alone tweens of the same property.
  Tween& Replacing();
  /// −1 passes: endless, and never complete.
  Tween& Repeated(int passes, bool backAndForth = false);
  /// Ends with this object; needed by what has no target of its own.
  Tween& OwnedBy(Ref<SceneObject> owner);

  Tween& WhenStarted(Callback<void()> call);
  Tween& WhenStepped(Callback<void()> call);
  /// Ran out, or was stopped with a jump to the end.
  Tween& WhenComplete(Callback<void()> call);
  /// The same, and when it was stopped half way; not when its target is gone, and not after StopAll.
  Tween& WhenOver(Callback<void()> call);

  void Stop(bool jumpToEnd = false);
  void SetPaused(bool paused);
  /// For a sequence: it no longer runs by itself. None when it is over or in a sequence already.
  std::shared_ptr<Motion> Take();

 protected:
  Motion* At() const;
};

/// Tweens, pauses and calls, one after another or side by side. What is put into it no longer runs by itself.
class Sequence : public Tween {
 public:
  Sequence();
  /// Begins when everything so far has ended.
  Sequence& Append(Tween tween);
  /// Begins together with the last one.
  Sequence& Together(Tween tween);
  Sequence& Insert(float at, Tween tween);
  Sequence& Pause(float seconds);
  Sequence& Call(Callback<void()> call);
  float Length() const;
};

}  // namespace engine
