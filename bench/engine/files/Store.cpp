#include <benchmark/benchmark.h>

#include "OwnFolder.h"
#include "engine/core/time/Workers.h"
#include "engine/files/Preferences.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/assets/TextAsset.h"

namespace {

/// Stores as many preferences as a player has after a few weeks.
void FillPreferences() {
  Preferences::Load();
  for (int entry = 0; entry < 3000; ++entry)
    Preferences::SetText("UserInfo__Entry" + std::to_string(entry), std::string(300, 'x'));
  Preferences::Save();
}

// Writes the 40 preferences that a purchase changes. The player must not notice a delay.
void FlushAPurchase(benchmark::State& state) {
  OwnFolder folder;
  FillPreferences();
  for (auto _ : state) {
    for (int entry = 0; entry < 40; ++entry) Preferences::SetText("UserInfo__Entry" + std::to_string(entry), "900");
    Preferences::FlushNow();
  }
  Workers::WaitAndEnd();
}
BENCHMARK(FlushAPurchase);

void ReadPreferences(benchmark::State& state) {
  OwnFolder folder;
  FillPreferences();
  for (auto _ : state) Preferences::Load();
  Workers::WaitAndEnd();
}
BENCHMARK(ReadPreferences);

// Loads an asset that is already in memory. Scrolling lists do this all the time.
void LoadWhatIsHeld(benchmark::State& state) {
  OwnFolder folder;
  for (int file = 0; file < 2000; ++file)
    Files::WriteText(folder.Resource("UIIcons/Icon" + std::to_string(file) + ".txt"), "");
  Paths::Set("", folder.Package());
  Resources::Start();
  auto held = Resources::Load<TextAsset>("UIIcons/Icon1000");
  for (auto _ : state) benchmark::DoNotOptimize(Resources::Load<TextAsset>("UIIcons/Icon1000"));
}
BENCHMARK(LoadWhatIsHeld);

}  // namespace
