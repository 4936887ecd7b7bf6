#include <benchmark/benchmark.h>
#include <time.h>

#include "Allocations.h"
#include "Goods.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "config/LuaScriptCrypto.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/player/ProfileInfoSheet.h"

namespace {

std::string Table(int rows) {
  std::string text = "Id,Name,Icon,Price,Discount,Hidden,Description,Parts\n-,-,-,-,-,-,-,-\n";
  for (int row = 0; row < rows; ++row)
    text += Format("{0},Goods {0},Icons/Shop/Goods{0},{1},0.25,false,\"text_goods_description_{0}, large\",\"1,2,3\"\n",
                   row, row * 10);
  return text;
}

/// Runs the application with a package that contains one large config sheet, and the small ones that are read at every
/// start.
class Shop {
 public:
  Shop() {
    Write(GoodsSheet::CONFIG_PATH, Table(GoodsSheet::Rows));
    Write(KeyValueInfoSheet::CONFIG_PATH, "Key,ValueStr\n-,-\nLifeMax,5\n");
    Write(ProfileInfoSheet::CONFIG_PATH, "ProfileId\n-\n");
    Application::Start({.packageFolder = _folder.Package()});
  }
  ~Shop() { Application::End(); }

 private:
  void Write(const std::string& path, std::string_view text) {
    Files::Write(_folder.Resource(path + ".bytes"), LuaScriptCrypto::Encrypt({text.begin(), text.end()}));
  }
  OwnFolder _folder;
};

/// Returns the processor time that `work` takes on this thread. Other programs don't affect this time.
double Milliseconds(const std::function<void()>& work) {
  auto now = [] {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
  };
  double began = now();
  work();
  return now() - began;
}

// Loads all config sheets that the game reads before its first scene. An animation is shown meanwhile, so no frame may
// be long.
void PreloadSheets(benchmark::State& state) {
  OwnFolder folder;
  Application::Start({.persistentFolder = folder.path, .packageFolder = OwnFolder::BuiltPackage()});
  double longest = 0;
  for (auto _ : state) {
    Running preload;
    auto start = [&] { preload = Application::Routines().Start(ConfManager::Instance()->PreloadConfig()); };
    longest = std::max(longest, Milliseconds(start));
    while (!preload.Done()) longest = std::max(longest, Milliseconds([] { Application::Frame(0.016); }));
  }
  state.counters["longest frame (ms)"] = longest;
  Application::End();
}
BENCHMARK(PreloadSheets)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Reads one large config sheet on the main thread, without the worker threads that usually do this.
void ReadALargeSheet(benchmark::State& state) {
  Shop shop;
  for (auto _ : state) {
    GoodsSheet sheet;
    sheet.InitDataList();
    benchmark::DoNotOptimize(sheet.DataArray.size());
  }
}
BENCHMARK(ReadALargeSheet)->Unit(benchmark::kMillisecond);

void FindARow(benchmark::State& state) {
  Shop shop;
  auto sheet = ConfManager::Instance()->LoadCSVSheet<GoodsSheet>();
  int id = 0;
  for (auto _ : state) benchmark::DoNotOptimize(sheet->GetGoods(id = (id + 1237) % 5000));
}
BENCHMARK(FindARow);

// Looks up one setting in a config sheet. Managers do this very often, for example to read a limit.
void GetInt(benchmark::State& state) {
  Shop shop;
  const std::string key = "LifeMax";
  ConfManager::Instance()->LoadKeyValueInfoSheet();
  int64_t before = Allocations();
  for (auto _ : state) benchmark::DoNotOptimize(ConfManager::Instance()->LoadKeyValueInfoSheet()->GetInt(key));
  state.counters["allocations"] = benchmark::Counter(Allocations() - before, benchmark::Counter::kAvgIterations);
}
BENCHMARK(GetInt);

}  // namespace
