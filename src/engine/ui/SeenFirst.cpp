#include "engine/ui/SeenFirst.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"

namespace engine {

double SeenFirst::Age() const { return Clock::ExactTime() - _since; }

void SeenFirst::OnEnabled() { _since = Clock::ExactTime(); }

void SeenFirst::OnLateFrame() {
  const Ref<Rectangle> area = Object()->Get<Rectangle>();
  const Ref<Camera> camera = Object()->GetAbove<Canvas>()->Viewer();
  if (CanvasGroup::ShareOf(*Object()) > 0 && StandsStill(camera)) return;
  _middle = camera->WorldToScreen(area->Place()->PointToWorld(area->Local().Centre()));
  _since = Clock::ExactTime();
}

bool SeenFirst::StandsStill(Ref<Camera> camera) const {
  const Ref<Rectangle> area = Object()->Get<Rectangle>();
  Vector2 local;
  return area->ScreenToLocal(_middle, camera, local) && area->Local().Contains(local);
}

}  // namespace engine
