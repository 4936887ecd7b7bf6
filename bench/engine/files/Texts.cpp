#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/files/Ciphers.h"
#include "engine/files/text/Base64.h"
#include "engine/files/text/Csv.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"

namespace {

// Encrypts one text. Each save encrypts more than a hundred names and values of about this length.
void EncipherAnEntry(benchmark::State& state) {
  Aes aes(Bytes(32, 7));
  for (auto _ : state) benchmark::DoNotOptimize(Base64::Encode(aes.Encrypt("_TYPE_INT__UserInfo__Level")));
}
BENCHMARK(EncipherAnEntry);

// Reads a config sheet that is as long as the longest ones of the game. All config sheets are read before the first
// screen is shown.
void ReadASheet(benchmark::State& state) {
  std::string sheet = "Id,Name,Text,Count,Share,Open,Kind,Rewards,Note,Path\n";
  for (int row = 0; row < 7000; ++row)
    sheet += Format("{0},name {0},\"text, {0}\",{0},0.25,true,,1001_5|1002_{0},,UI/Icons/Reward/Large/Icon{0}\n", row);
  int64_t before = Allocations();
  for (auto _ : state)
    for (Csv csv(sheet); csv.Next();) benchmark::DoNotOptimize(csv.Cells().back().size());
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * sheet.size()));
}
BENCHMARK(ReadASheet)->Unit(benchmark::kMicrosecond);

void ReadJson(benchmark::State& state) {
  Json list;
  for (int at = 0; at < 1000; ++at)
    list.Add(Json()
                 .Set("name", Format("Object {0}", at))
                 .Set("position", Json::Items{at, 0.5f * at, 0})
                 .Set("active", true));
  std::string text = list.Write(true);
  for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ReadJson);

// Formats the time of a countdown, as panels do every second.
void FormatACountdown(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Format("{0:D2}:{1:D2}:{2:D2}", 1, 2, 33));
}
BENCHMARK(FormatACountdown);

}  // namespace
