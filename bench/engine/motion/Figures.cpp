#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/files/text/Json.h"
#include "engine/motion/Animator.h"
#include "engine/motion/skeletons/SkeletonSprite.h"

namespace {

/// Measures `step`, which advances the animations of `count` objects by one frame.
template <class F>
void Measure(benchmark::State& state, int count, F step) {
  step();
  int before = Allocations();
  for (auto _ : state) step();
  state.counters["allocations"] = Allocations() - before;
  state.SetItemsProcessed(state.iterations() * count);
  Application::End();
}

/// Advances 100 characters by one frame. The animation of each character moves ten of its parts. With the argument 1,
/// other objects are created or destroyed in every frame.
void AnimatorSteps(benchmark::State& state) {
  constexpr int Count = 100, Parts = 10;
  Application::Start({.time = std::make_shared<SteppedTime>()});
  std::string tracks;
  for (int part = 0; part < Parts; ++part)
    tracks += fmt::format(R"({}{{"path": "Part{}", "value": "position", "keys": [[0, 0, 0], [1, 4, 4], [2, 0, 0]]}})",
                          part ? "," : "", part);
  auto clip = Clip::Read("Walk", Json::Parse("{\"loop\": true, \"tracks\": [" + tracks + "]}"));
  auto controller = Controller::Read("Person", Json::Parse(R"({"states": [{"name": "Walk", "loop": true}]})"));
  std::vector<Ref<Animator>> animators;
  for (int i = 0; i < Count; ++i) {
    Ref<SceneObject> person = SceneObject::Make("Person");
    for (int part = 0; part < Parts; ++part) SceneObject::Make(fmt::format("Part{}", part), person);
    animators.push_back(person->Add<Animator>());
    animators.back()->SetSource(controller);
    animators.back()->ExchangeClip(StateKeyOf("Walk"), clip);
  }
  Measure(state, Count, [&] {
    if (state.range(0)) SceneObject::MarkTreeChanged();
    for (Ref<Animator> animator : animators) animator->Advance(0.016f);
  });
}
BENCHMARK(AnimatorSteps)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// Advances 50 skeletons with 30 moving bones each.
void SkeletonSteps(benchmark::State& state) {
  constexpr int Count = 50, Bones = 30;
  Application::Start({.time = std::make_shared<SteppedTime>()});
  Json::Items bones;
  Json::Members tracks;
  for (int i = 0; i < Bones; ++i) {
    bones.push_back(
        Json::Parse(fmt::format(R"({{"name": "{}"{}}})", i, i ? fmt::format(R"(, "parent": "{}")", i - 1) : "")));
    tracks.emplace_back(std::to_string(i),
                        Json::Parse(R"({"turn": [[0, 0], [1, 9], [2, 0]], "move": [[0, 0, 0], [2, 0, 0]]})"));
  }
  Json sway(Json::Members{{"length", 2}, {"bones", tracks}});
  auto data = SkeletonData::Read("Figure", Json(Json::Members{{"bones", bones},
                                                              {"pictures", Json::Members{}},
                                                              {"slots", Json::Items{}},
                                                              {"animations", Json::Members{{"sway", sway}}}}));
  std::vector<Ref<SkeletonSprite>> figures;
  for (int i = 0; i < Count; ++i) {
    figures.push_back(SceneObject::Make("Figure")->Add<SkeletonSprite>());
    figures.back()->SetData(data);
    figures.back()->Initialise(true);
    figures.back()->Play("sway", true);
  }
  Measure(state, Count, [&] {
    for (Ref<SkeletonSprite> figure : figures) figure->Advance(0.016f);
  });
}
BENCHMARK(SkeletonSteps)->Unit(benchmark::kMicrosecond);

}  // namespace
