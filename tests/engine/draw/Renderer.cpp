#include "engine/draw/Renderer.h"

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Canvas.h"

namespace {

using RendererTest = EngineTest;

TEST_F(RendererTest, WhatIsDestroyedWithinAFrameHoldsUpNobody) {
  Ref<Camera> camera = SceneObject::Make("Eye")->Add<Camera>();
  Ref<ParticleSystem> staying = SceneObject::Make("Staying")->Add<ParticleSystem>();
  Ref<SceneObject> particles = SceneObject::Make("Particles"), canvas = SceneObject::Make("Canvas"),
                   eye = SceneObject::Make("Second eye");
  particles->Add<ParticleSystem>();
  canvas->Add<Canvas>()->SetCamera(camera);
  eye->Add<Camera>();
  Application::AddStep(FramePhase::Steps, "the end", [&] {
    for (const auto& doomed : {particles, canvas, eye})
      if (doomed) doomed->Destroy();
  });
  Frames(1, 0.1);
  EXPECT_EQ(staying->Particles().size(), 1u);
  EXPECT_EQ(Renderer::LastFrame().vertices, 4);
}

}  // namespace
