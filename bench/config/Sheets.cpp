#include <benchmark/benchmark.h>
#include <time.h>

#include "Allocations.h"
#include "Goods.h"
#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "config/LuaScriptCrypto.h"
#include "config/sheets/KeyValueInfoSheet.h"

namespace {

std::string Table(int rows) {
  std::string text = "Id,Name,Icon,Price,Discount,Hidden,Description,Parts\n-,-,-,-,-,-,-,-\n";
  for (int row = 0; row < rows; ++row)
    text += Format("{0},Goods {0},Icons/Shop/Goods{0},{1},0.25,false,\"text_goods_description_{0}, large\",\"1,2,3\"\n",
                   row, row * 10);
  return text;
}

/// A package with as many sheets as the game reads before its first scene, two of them large.
class Shop {
 public:
  Shop() {
    WriteAll(std::make_integer_sequence<int, 48>());
    Write(KeyValueInfoSheet::CONFIG_PATH, "Key,ValueStr\n-,-\nLifeMax,5\n");
    Application::Start({.packageFolder = _folder.Package()});
  }
  ~Shop() { Application::End(); }

 private:
  template <int... Number>
  void WriteAll(std::integer_sequence<int, Number...>) {
    (Write(GoodsSheet<Number>::Path(), Table(GoodsSheet<Number>::Rows)), ...);
  }
  void Write(const std::string& path, std::string_view text) {
    Files::Write(_folder.Resource(path + ".bytes"), LuaScriptCrypto::Encrypt({text.begin(), text.end()}));
  }
  OwnFolder _folder;
};

template <int... Number>
std::vector<Operation> ReadAll(std::integer_sequence<int, Number...>) {
  return {ConfManager::Instance()->LoadSheetAsync<GoodsSheet<Number>>()...};
}

/// What the main thread itself works, so that a busy machine does not count.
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

// The player looks at a moving picture meanwhile: no frame may stall.
void PreloadSheets(benchmark::State& state) {
  Shop shop;
  double longest = 0;
  for (auto _ : state) {
    std::vector<Operation> sheets;
    longest = std::max(longest, Milliseconds([&] {
                         ConfManager::Instance()->ClearCache();
                         sheets = ReadAll(std::make_integer_sequence<int, 48>());
                       }));
    while (!std::all_of(sheets.begin(), sheets.end(), [](auto& sheet) { return sheet.Done(); }))
      longest = std::max(longest, Milliseconds([] { Application::Frame(0.016); }));
  }
  state.counters["longest frame (ms)"] = longest;
}
BENCHMARK(PreloadSheets)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The work itself, on one thread.
void ReadALargeSheet(benchmark::State& state) {
  Shop shop;
  for (auto _ : state) {
    GoodsSheet<0> sheet;
    sheet.InitDataList();
    benchmark::DoNotOptimize(sheet.DataArray.size());
  }
}
BENCHMARK(ReadALargeSheet)->Unit(benchmark::kMillisecond);

void FindARow(benchmark::State& state) {
  Shop shop;
  auto sheet = ConfManager::Instance()->LoadCSVSheet<GoodsSheet<0>>();
  int id = 0;
  for (auto _ : state) benchmark::DoNotOptimize(sheet->GetGoods(id = (id + 1237) % 5000));
}
BENCHMARK(FindARow);

// Managers ask for their limits whenever they need them.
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
