#include <benchmark/benchmark.h>

#include "engine/core/Workers.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/Preferences.h"
#include "engine/files/Resources.h"
#include "engine/files/TextAsset.h"

namespace {

/// As much as a player has after some weeks.
void FillPreferences(const std::string& folder) {
  Paths::Set(folder);
  Preferences::Load();
  for (int entry = 0; entry < 3000; ++entry)
    Preferences::SetText("UserInfo__Entry" + std::to_string(entry), std::string(300, 'x'));
  Preferences::Save();
}

// A purchase changes dozens of entries, and the player waits for none of it.
void FlushAPurchase(benchmark::State& state) {
  std::string folder = "/tmp/bench-" + std::to_string(getpid());
  FillPreferences(folder);
  for (auto _ : state) {
    for (int entry = 0; entry < 40; ++entry) Preferences::SetText("UserInfo__Entry" + std::to_string(entry), "900");
    Preferences::Flush();
  }
  Workers::End();
  Files::DeleteFolder(folder);
}
BENCHMARK(FlushAPurchase);

void ReadPreferences(benchmark::State& state) {
  std::string folder = "/tmp/bench-" + std::to_string(getpid());
  FillPreferences(folder);
  for (auto _ : state) Preferences::Load();
  Workers::End();
  Files::DeleteFolder(folder);
}
BENCHMARK(ReadPreferences);

// Scrolling lists ask for the same pictures again and again.
void LoadWhatIsHeld(benchmark::State& state) {
  std::string folder = "/tmp/bench-" + std::to_string(getpid());
  Paths::Set(folder);
  for (int file = 0; file < 2000; ++file)
    Files::WriteText(folder + "/package/resources/UIIcons/Icon" + std::to_string(file) + ".txt", "");
  Paths::Set("", folder + "/package");
  Resources::Start();
  auto held = Resources::Load<TextAsset>("UIIcons/Icon1000");
  for (auto _ : state) benchmark::DoNotOptimize(Resources::Load<TextAsset>("UIIcons/Icon1000"));
  Paths::Set("", "/nowhere");
  Files::DeleteFolder(folder);
}
BENCHMARK(LoadWhatIsHeld);

}  // namespace
