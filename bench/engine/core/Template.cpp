#include "engine/core/Template.h"

#include <benchmark/benchmark.h>

#include "Idle.h"
#include "engine/files/Json.h"

namespace {

/// Ten panels with nineteen parts each: 200 objects, each with a component.
std::string PanelText() {
  const std::string part =
      R"({ "name": "Part", "position": [1, 2, 0], "components": [
           { "type": "Idle", "fields": { "Count": 3, "Label": "part", "Points": [[1, 2, 3], [4, 5, 6]] } }] })";
  std::string parts = part, panels;
  for (int at = 1; at < 19; ++at) parts += "," + part;
  for (int at = 0; at < 10; ++at) {
    if (at > 0) panels += ",";
    panels += R"({ "name": "Panel", "components": [{ "type": "Idle" }], "children": [)" + parts + "] }";
  }
  return R"({ "name": "Panels", "children": [)" + panels + "] }";
}

void ReadTemplate(benchmark::State& state) {
  Application::Start({});
  std::string text = PanelText();
  for (auto _ : state) benchmark::DoNotOptimize(Template::Read(Json::Parse(text), "panels"));
  Application::End();
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMicrosecond);

/// The text alone, to tell which share of loading is not ours.
void ParseTemplate(benchmark::State& state) {
  std::string text = PanelText();
  for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
}
BENCHMARK(ParseTemplate)->Unit(benchmark::kMicrosecond);

void CopyTemplate(benchmark::State& state) {
  Application::Start({});
  Asset<SceneObject> panels = Template::Read(Json::Parse(PanelText()), "panels");
  for (auto _ : state) {
    panels->Copy()->Destroy();
    Application::Frame(0.01);
  }
  Application::End();
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

}  // namespace
