#include "content/GameAssetManager.h"

#include "Measured.h"

// Lists, boards and panels ask for the same assets again and again.

namespace {

void LoadWhatIsCached(benchmark::State& state) {
  Measured measured(state);
  const std::string path = "Assets/Resources/Effects/Lights.prefab";
  measured.Run([&] { benchmark::DoNotOptimize(GameAssetManager::LoadPrefab(path)); });
}
BENCHMARK(LoadWhatIsCached);

void LoadACachedSprite(benchmark::State& state) {
  Measured measured(state);
  const std::string atlas = "Assets/Resources/Pictures/Pieces.png", piece = "Red";
  measured.Run([&] { benchmark::DoNotOptimize(GameAssetManager::LoadAltasSprite(atlas, piece)); });
}
BENCHMARK(LoadACachedSprite);

}  // namespace
