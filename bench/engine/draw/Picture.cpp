#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/files/assets/Resources.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace {

constexpr double Step = 1.0 / 60;
constexpr int Cells = 9;
const char* const Names[] = {"Red", "Orange", "Yellow", "Green", "Blue", "Purple"};

/// The application with a hidden window, a camera and a canvas.
struct Stage {
  Window window{"Benchmark", 1280, 720, true};
  Ref<Camera> camera;
  Ref<SceneObject> root;
  std::vector<Ref<SceneObject>> pieces;

  Stage() {
    Application::Start({.time = std::make_shared<SteppedTime>()});
    camera = SceneObject::Make("Camera")->Add<Camera>();
    root = SceneObject::Make("Canvas");
    root->Add<Canvas>()->SetCamera(camera);
    root->Add<CanvasScaler>();
  }
  ~Stage() { Application::End(); }
  void Fill(int count) {
    for (int i = 0; i < count; ++i) {
      Ref<SceneObject> piece = SceneObject::Make("Piece", root);
      piece->Add<Image>()->SetSprite(Resources::Load<Sprite>(std::string("Pictures/Pieces:") + Names[i % 6]));
      piece->Get<Rectangle>()->SetAnchoredPosition(
          {static_cast<float>(i % Cells - 4) * 112, static_cast<float>(i / Cells % Cells - 4) * 112});
      pieces.push_back(piece);
    }
  }
  void Frame() {
    Application::Frame(Step);
    window.Show();
  }
};

/// With the argument 0, measures the game's own work for a frame. With 1, the time includes the graphics driver's work.
void BoardOfMovingPieces(benchmark::State& state) {
  Stage stage;
  stage.Fill(Cells * Cells);
  for (auto piece : stage.pieces) tweens::MoveBy(piece, {0, 0.3f}, 0.4f, Space::Local).Repeated(-1, true);
  for (int i = 0; i < 3; ++i) stage.Frame();
  int before = Allocations();
  for (auto _ : state) {
    stage.Frame();
    if (state.range(0)) Graphics::WaitUntilDrawn();
  }
  state.counters["drawCalls"] = Renderer::LastFrameCounts().calls;
  state.counters["allocationsAFrame"] =
      static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(BoardOfMovingPieces)->ArgName("drawn")->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMicrosecond);

void UnchangedFrame(benchmark::State& state) {
  Stage stage;
  stage.Fill(Cells * Cells);
  for (int i = 0; i < 3; ++i) stage.Frame();
  int meshes = Graphic::MeshesBuilt(), passes = layout::PassCount(), before = Allocations();
  for (auto _ : state) Application::Frame(Step);
  state.counters["meshesBuilt"] = Graphic::MeshesBuilt() - meshes;
  state.counters["layoutPasses"] = layout::PassCount() - passes;
  state.counters["allocations"] = Allocations() - before;
}
BENCHMARK(UnchangedFrame)->Unit(benchmark::kMicrosecond);

/// Takes views from a pool, places them and returns them. The game does this many times in a single call when a level
/// starts.
void ViewsTakenPlacedAndGivenBack(benchmark::State& state) {
  constexpr int Views = 2500;
  Stage stage;
  stage.Fill(Views);
  Ref<SceneObject> pool = SceneObject::Make("Pool");
  for (auto piece : stage.pieces) piece->SetActive(false), piece->SetParent(pool, Keep::Local);
  for (auto _ : state) {
    for (auto piece : stage.pieces) {
      piece->SetParent(stage.root, Keep::Local);
      piece->GetTransform()->SetLocalPosition({10, 20});
      piece->SetActive(true);
    }
    for (auto piece : stage.pieces) piece->SetActive(false), piece->SetParent(pool, Keep::Local);
  }
  state.SetItemsProcessed(state.iterations() * Views);
}
BENCHMARK(ViewsTakenPlacedAndGivenBack)->Unit(benchmark::kMicrosecond);

void FirstFrameAfterStart(benchmark::State& state) {
  for (auto _ : state) {
    Stage stage;
    stage.Fill(Cells * Cells);
    stage.Frame();
    Graphics::WaitUntilDrawn();
  }
}
BENCHMARK(FirstFrameAfterStart)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
