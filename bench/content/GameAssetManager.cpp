#include "content/GameAssetManager.h"

#include "Measured.h"

// Loads assets that are already in memory. Lists, boards and panels do this all the time.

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
