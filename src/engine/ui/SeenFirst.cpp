#include "engine/ui/SeenFirst.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"

namespace engine {

bool SeenFirst::IsSeenLongEnough() const { return Clock::ExactTime() - _since >= Seconds; }

void SeenFirst::OnEnabled() { _since = Clock::ExactTime(); }

void SeenFirst::OnLateFrame() {
  const Ref<Rectangle> area = Object()->Get<Rectangle>();
  const Ref<Camera> camera = Object()->FindUpwards<Canvas>()->OutermostCamera();
  Vector2 local;
  const bool isInPlace = area->ScreenToLocal(_middle, camera, local) && area->Local().Contains(local);
  if (isInPlace && CanvasGroup::CombinedAlpha(*Object()) > 0) return;
  _middle = camera->WorldToScreen(area->GetTransform()->PointToWorld(area->Local().Centre()));
  _since = Clock::ExactTime();
}

}  // namespace engine
