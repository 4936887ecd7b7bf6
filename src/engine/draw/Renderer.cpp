#include "engine/draw/Renderer.h"

#include "engine/core/Border.h"
#include "engine/core/Transform.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Visual.h"

namespace engine {
namespace {
DrawList::Counts lastFrame;
}  // namespace

const DrawList::Counts& Renderer::LastFrame() { return lastFrame; }

void Renderer::DrawFrame() {
  static DrawList list;
  static std::vector<Entry> seen;
  DrawList::FrameCounts() = {};
  if (Graphics::Ready()) {
    Graphics::SetTarget(0, Display::Area());
    Graphics::Clear({0, 0, 0, 1});
  }
  for (const Camera* camera : Camera::All()) WithBorder("a camera", [&] { Draw(*camera, list, seen); });
  lastFrame = DrawList::FrameCounts();
}

void Renderer::Draw(const Camera& camera, DrawList& list, std::vector<Entry>& seen) {
  seen.clear();
  Ray look{camera.Place()->Position(), camera.Place()->Forward()};
  for (Visual* visual : Visual::All()) {
    if (!visual->SeenBy(camera)) continue;
    float depth = Vector3::Dot(visual->Place()->Position() - look.origin, look.direction);
    seen.push_back({visual->SortingOrder(), visual->Queue(), -depth, visual->IsCanvas(), visual->Id(), visual});
  }
  std::ranges::sort(seen, {}, [](const Entry& e) { return std::tuple(e.order, e.queue, e.depth, e.canvas, e.age); });

  if (Graphics::Ready()) {
    Graphics::SetTarget(0, camera.PixelArea());
    if (camera.ClearMode() == Clearing::Colour) Graphics::Clear(camera.Background());
  }
  for (const Entry& entry : seen) WithBorder("drawing", [&] { entry.visual->Fill(list, camera); });
  list.Flush(camera.View());
}

}  // namespace engine
