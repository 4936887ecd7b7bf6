#include "engine/world/VirtualCamera.h"

#include "engine/draw/Camera.h"
#include "engine/motion/Actives.h"
#include "engine/motion/tweens/Easing.h"

namespace engine {
namespace {

Actives<VirtualCamera> actives;

}  // namespace

void VirtualCamera::UpdateMainCamera() {
  VirtualCamera* shown = nullptr;
  actives.Each("a virtual camera", [&](VirtualCamera& one) {
    one.FollowTarget();
    if (!shown || one.Priority >= shown->Priority) shown = &one;
  });
  Ref<Camera> main = shown ? Camera::Main() : nullptr;
  if (!main) return;
  main->GetTransform()->SetPosition(shown->GetTransform()->Position());
  main->SetHalfHeight(shown->LensSize);
}

void VirtualCamera::OnEnabled() {
  _velocity = {};
  actives.Add(*this);
}

void VirtualCamera::OnDisabled() { actives.Remove(*this); }

void VirtualCamera::FollowTarget() {
  if (!Follow) return;
  Vector3 from = GetTransform()->Position();
  Vector2 to = SmoothDamp(Vector2(from), Vector2(Follow->Position()), _velocity, Damping, Clock::Delta());
  GetTransform()->SetPosition({to.x, to.y, from.z});
}

}  // namespace engine
