#include <benchmark/benchmark.h>

#include "LevelSounds.h"
#include "Measured.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "player/UserInfoManager.h"
#include "services/reports/AnalysisSDKInitComp.h"

// Measures the sounds of a cascade (many matches in a row) and the payment of a reward. The counter "frames" shows the
// time as a fraction of a frame (1/60 s).

namespace {

void PostThirtySounds(benchmark::State& state) {
  Measured measured(state);
  LoadLevelSounds();
  Ref<WwiseAudioManager> audio = WwiseAudioManager::Instance();
  measured.Run([&] {
    for (int post = 0; post < 30; ++post) audio->PostEvent(WwiseAudioManager::EventType::ElementMatch, post % 9);
  });
  AddShareOfAFrame(state);
}
BENCHMARK(PostThirtySounds);

void PayRewardOfFiveItems(benchmark::State& state) {
  Measured measured(state);
  AnalysisSDKInitComp::Instance()->CheckSensorTraceSDKInit();
  TamberUtils::Rows<BonusItemInfoData> lines;
  for (int item : {20001, 10001, 10006, 60004, 60005}) lines.push_back(std::make_shared<BonusItemInfoData>(0, item, 1));
  measured.Run([&] { Tessel::Construct::UserInfoManager::Instance()->ReceiveCustomBonus(lines, "RewardAd", false); });
  AddShareOfAFrame(state);
}
BENCHMARK(PayRewardOfFiveItems);

}  // namespace
