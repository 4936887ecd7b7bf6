#include "engine/motion/tweens/SpringMover.h"

#include "engine/motion/tweens/Easing.h"

namespace engine {

Ref<SpringMover> SpringMover::Begin(Ref<SceneObject> object, Vector3 target, float strength) {
  Ref<SpringMover> mover = object->GetOrAdd<SpringMover>();
  mover->Target = target;
  mover->Strength = strength;
  mover->SetEnabled(true);
  return mover;
}

void SpringMover::OnFrame() {
  constexpr float Near = 0.002f;
  Vector3 next = DecayTowards(GetTransform()->Position(), Target, Strength, Clock::RealDelta());
  bool arrived = Vector3::Distance(next, Target) < Near;
  GetTransform()->SetPosition(arrived ? Target : next);
  if (arrived) SetEnabled(false);
}

}  // namespace engine
