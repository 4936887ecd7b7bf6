#include "engine/motion/tweens/Tween.h"

#include "engine/motion/Motion.h"
#include "engine/motion/tweens/Tweens.h"

namespace engine {
namespace {

std::vector<std::shared_ptr<Motion>> running;  // in the order in which they started
int walking = 0;

bool ShouldRemove(const std::shared_ptr<Motion>& motion) { return motion->ended || motion->member; }

void End(Motion& motion, bool jumpToEnd) {
  if (!jumpToEnd || motion.passes <= 0) return StopMotion(motion);
  if (std::exchange(motion.jumping, true)) return;
  if (motion.MoveToAndCheckEnd(Motion::ToTheEnd)) CompleteWithoutMoving(motion);
}

/// Calls `step` for all running tweens, but not for those that `step` starts.
template <class F>
void ForEachRunning(F step) {
  ++walking;
  for (size_t at = 0, end = running.size(); at < end; ++at) {
    std::shared_ptr<Motion> motion = running[at];
    if (ShouldRemove(motion)) continue;
    if (motion->IsOrphaned())
      motion->EndSilently();
    else
      step(*motion);
  }
  if (--walking == 0) std::erase_if(running, ShouldRemove);
}

template <class F>
int EndWhere(F chosen, bool jumpToEnd = false) {
  int count = 0;
  ForEachRunning([&](Motion& motion) {
    if (!chosen(motion)) return;
    ++count;
    End(motion, jumpToEnd);
  });
  return count;
}

}  // namespace

Tween Launch(std::shared_ptr<Motion> motion) {
  running.push_back(motion);
  return Tween(std::move(motion));
}

Tween::Tween(std::shared_ptr<Motion> motion) : Awaitable(std::move(motion)) {}

Motion* Tween::At() const { return Done() ? nullptr : static_cast<Motion*>(_state.get()); }

std::shared_ptr<Motion> Tween::MoveIntoSequence() {
  Motion* motion = At();
  if (!motion || std::exchange(motion->member, true)) return nullptr;
  return std::static_pointer_cast<Motion>(_state);
}

Tween& Tween::Eased(Ease ease) {
  if (Motion* motion = At()) motion->ease = std::move(ease);
  return *this;
}
Tween& Tween::Delayed(float seconds) {
  if (Motion* motion = At()) motion->delay = seconds;
  return *this;
}
Tween& Tween::Named(std::string id) {
  if (Motion* motion = At()) motion->id = std::move(id);
  return *this;
}
Tween& Tween::Replacing() {
  if (Motion* motion = At(); motion && motion->property != MotionProperty::Other)
    EndWhere([&](Motion& other) {
      return &other != motion && other.targeted && other.target == motion->target &&
             other.property == motion->property && other.componentId == motion->componentId;
    });
  return *this;
}
Tween& Tween::Repeated(int passes, bool backAndForth) {
  if (Motion* motion = At()) {
    motion->passes = passes;
    motion->backAndForth = backAndForth;
  }
  return *this;
}
Tween& Tween::OwnedBy(Ref<SceneObject> owner) {
  if (Motion* motion = At()) {
    motion->owner = owner;
    motion->owned = true;
  }
  return *this;
}

Tween& Tween::WhenStarted(Callback<void()> call) {
  if (Motion* motion = At()) motion->whenStarted = std::move(call);
  return *this;
}
Tween& Tween::WhenStepped(Callback<void()> call) {
  if (Motion* motion = At()) motion->whenStepped = std::move(call);
  return *this;
}
Tween& Tween::WhenComplete(Callback<void()> call) {
  if (Motion* motion = At()) motion->whenComplete = std::move(call);
  return *this;
}
Tween& Tween::WhenCompleteOrStopped(Callback<void()> call) {
  if (Motion* motion = At()) motion->whenOver = std::move(call);
  return *this;
}

void Tween::Stop(bool jumpToEnd) {
  std::shared_ptr<Awaitable::State> keep = _state;
  Motion* motion = At();
  if (!motion) return;
  if (motion->IsOrphaned())
    motion->EndSilently();
  else
    End(*motion, jumpToEnd);
}
void Tween::SetPaused(bool paused) {
  if (Motion* motion = At()) motion->paused = paused;
}

int tweens::StopNamed(std::string_view id, bool jumpToEnd) {
  return EndWhere([&](Motion& motion) { return motion.id == id; }, jumpToEnd);
}
int tweens::StopOf(Ref<SceneObject> target) {
  return EndWhere([&](Motion& motion) { return motion.targeted && motion.target == target; });
}
bool tweens::IsPlaying(std::string_view id) {
  return std::ranges::any_of(
      running, [&](const auto& motion) { return !ShouldRemove(motion) && !motion->IsOrphaned() && motion->id == id; });
}
void tweens::EndAllSilently() {
  for (const auto& motion : running) motion->EndSilently();
  if (!walking) running.clear();
}
int tweens::Count() { return static_cast<int>(running.size()); }

void tweens::Step(float seconds) {
  if (seconds <= 0) return;
  ForEachRunning([&](Motion& motion) {
    if (motion.paused) return;
    motion.time += seconds;
    if (motion.MoveToAndCheckEnd(motion.time)) CompleteWithoutMoving(motion);
  });
}

}  // namespace engine
