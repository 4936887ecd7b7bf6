#include "Measured.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "home/story/drawables/DrawableObject.h"

namespace {

using Tessel::Construct::DrawableObject;

/// Measures the processor time for eight walking characters: posing, skinning and outlines.
void EightWalkers(benchmark::State& state) {
  constexpr float Step = 1.0f / 60;
  Measured measured(state);
  SceneObject::Make("Camera")->Add<Camera>();
  std::vector<Shared<DrawableObject>> bodies;
  for (const char* id : {"Ansel", "Wanda", "Rilla", "Fenn", "Bram", "Ansel_winter", "Dog", "bird"}) {
    bodies.push_back(DrawableObject::CreateObject(id));
    bodies.back()->PlayAnimation("zoulu", false);
  }
  auto frame = [&] {
    for (const Shared<DrawableObject>& body : bodies) body->UpdateFrame(Step);
    Application::Frame(Step);
  };
  for (int warm = 0; warm < 40; ++warm) frame();
  measured.Run(frame);
  state.counters["vertices"] = Renderer::LastFrameCounts().vertices;
}
BENCHMARK(EightWalkers);

}  // namespace
