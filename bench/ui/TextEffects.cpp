#include "Measured.h"
#include "engine/ui/TextGraphic.h"
#include "ui/panels/FullScreenManager.h"
#include "ui/texts/EffectText_Jitter.h"
#include "ui/texts/EffectText_Show.h"

// Counts what happens in a frame while a text is animated or the screen fades: rebuilt texts, layout passes and
// allocations.

namespace {

const std::string Line =
    "مادربزرگ می‌گوید چای <color=#ffcd2e>داغ</color> است؛ مواظب باش "
    "<shake>نسوزی!</shake>";

template <class F>
void CountFrames(benchmark::State& state, Measured& measured, F beforeEach) {
  for (int frame = 0; frame < 3; ++frame) beforeEach(), Application::Frame(1.0 / 60);
  int rebuilds = 0;
  const int passes = layout::PassCount();
  const Callback<void(Ref<Component>)> count = [&](Ref<Component>) { ++rebuilds; };
  TextGraphic::Rebuilt().Add(count);
  measured.Run([&] { beforeEach(), Application::Frame(1.0 / 60); });
  TextGraphic::Rebuilt().Remove(count);
  state.counters["rebuilds"] = benchmark::Counter(rebuilds, benchmark::Counter::kAvgIterations);
  state.counters["layouts"] = benchmark::Counter(layout::PassCount() - passes, benchmark::Counter::kAvgIterations);
}

Ref<SceneObject> ShakingLabel() {
  Ref<SceneObject> label = SceneObject::Make("Label");
  label->Add<RichText>()->Area()->SetSizeDelta({1200, 200});
  label->Add<EffectText_Jitter>()->shakeInterval = 0;
  return label;
}

void ShakeAWord(benchmark::State& state) {
  Measured measured(state);
  ShakingLabel()->Add<EffectText_ShowCharAll>()->ShowString(Line);
  CountFrames(state, measured, [] {});
}
BENCHMARK(ShakeAWord);

void TypeEightLettersAFrame(benchmark::State& state) {
  Measured measured(state);
  auto typist = ShakingLabel()->Add<EffectText_ShowCharOneByOne>();
  typist->NormalShowSpeed = 1.0f / 480;
  CountFrames(state, measured, [&] {
    if (typist->IsShowCompete()) typist->ShowString(Line);
  });
}
BENCHMARK(TypeEightLettersAFrame);

/// Fades the screen. This must not create a texture in each frame, which would be counted as an allocation.
void FadeTheScreen(benchmark::State& state) {
  Measured measured(state);
  FullScreenManager::Instance()->StartFade(0.5f, 1e-6f);
  CountFrames(state, measured, [] {});
}
BENCHMARK(FadeTheScreen);

}  // namespace
