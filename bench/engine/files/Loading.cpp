#include <benchmark/benchmark.h>

#include <thread>

#include "OwnFolder.h"
#include "engine/core/time/Workers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/assets/TextAsset.h"

namespace {

/// The application with a hidden window and its own package. `fill` creates the files of the package.
struct Package {
  OwnFolder folder;
  Window window{"Benchmark", 1280, 720, true};

  explicit Package(const std::function<void(const OwnFolder&)>& fill) {
    fill(folder);
    folder.CopyShadersAndFonts();
    Application::Start({.packageFolder = folder.Package()});
  }
  ~Package() { Application::End(); }
};

double Milliseconds(const std::function<void()>& work) {
  auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Frame() {
  return Milliseconds([] { Application::Frame(1.0 / 60); });
}

/// Runs frames until the task is done. Returns the time of the longest frame in milliseconds.
template <class T>
double LongestFrame(const Task<T>& task) {
  double longest = 0;
  while (!task.Done()) {
    longest = std::max(longest, Frame());
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return longest;
}

/// Loads and shows a panel with many images while the game continues. Neither step may cause a long frame.
void OpenAPanelOfPictures(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0)), side = static_cast<int>(state.range(1));
  Package package([=](const OwnFolder& folder) {
    Picture picture{side, side, Bytes(static_cast<size_t>(side) * side * 4)};
    for (size_t at = 0; at < picture.pixels.size(); ++at) picture.pixels[at] = static_cast<uint8_t>(at * at >> 12);
    Bytes png = EncodePng(picture);
    std::string objects;
    for (int at = 0; at < count; ++at) {
      std::string name = "Pictures/" + std::to_string(at);
      Files::Write(folder.Resource(name + ".png"), png);
      objects += std::string(at ? "," : "") +
                 R"({ "components": [ { "type": "SpriteDrawing", "fields": { "sprite": ")" + name + R"(" } } ] })";
    }
    Files::WriteText(folder.Resource("Panel.prefab"), R"({ "name": "Panel", "children": [)" + objects + "] }");
  });
  SceneObject::Make("Camera")->Add<Camera>();
  double reading = 0, showing = 0;
  for (auto _ : state) {
    auto panel = Resources::LoadAsync<SceneObject>("Panel");
    reading += LongestFrame(panel);
    Ref<SceneObject> shown = panel.Get()->Copy();
    showing += Frame();
    shown->DestroyNow();
  }
  state.counters["longestFrameMs"] = benchmark::Counter(reading, benchmark::Counter::kAvgIterations);
  state.counters["firstFrameShownMs"] = benchmark::Counter(showing, benchmark::Counter::kAvgIterations);
}
BENCHMARK(OpenAPanelOfPictures)
    ->ArgNames({"pictures", "side"})
    ->Args({12, 1024})
    ->Args({2000, 2})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(10);

/// Requests all config sheets in the same frame, as the game does during its first scene.
void LoadManySheets(benchmark::State& state) {
  constexpr int Sheets = 48;
  auto path = [](int at) { return "Config/Sheet" + std::to_string(at); };
  Package package([&](const OwnFolder& folder) {
    for (int at = 0; at < Sheets; ++at) Files::WriteText(folder.Resource(path(at) + ".csv"), std::string(20'000, 'x'));
  });
  double asking = 0, answering = 0;
  for (auto _ : state) {
    std::vector<Task<Asset<TextAsset>>> sheets;
    asking += Milliseconds([&] {
      for (int at = 0; at < Sheets; ++at) sheets.push_back(Resources::LoadAsync<TextAsset>(path(at)));
    });
    double longest = 0;
    for (const auto& sheet : sheets) longest = std::max(longest, LongestFrame(sheet));
    answering += longest;
  }
  state.counters["askingMs"] = benchmark::Counter(asking, benchmark::Counter::kAvgIterations);
  state.counters["longestFrameMs"] = benchmark::Counter(answering, benchmark::Counter::kAvgIterations);
}
BENCHMARK(LoadManySheets)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
