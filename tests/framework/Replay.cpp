#include "framework/MarlowEventManager.h"
#include "framework/PuzzleLevel.h"
#include "framework/collections/ListUtility.h"
#include "framework/collections/SortAlgorithm.h"

namespace {

using namespace MarlowFramework;

struct PopEvent : MarlowGameEvent {
  explicit PopEvent(int cell) : cell(cell) {}
  int cell;
};

/// A tiny level with random numbers: timers pop cells, and each pop starts a routine that shakes a neighbour.
class Replay : public PuzzleLevelTest {
 protected:
  static Routine Shake(std::string* noted, int cell) {
    co_await TesselWaitForSeconds(TesselRandom::Range(0.0f, 0.5f));
    *noted += "shake" + std::to_string(cell) + " ";
  }
  void OnPop(const PopEvent& e) {
    noted += "pop" + std::to_string(e.cell) + " ";
    TesselCoroutine::Instance()->StartCoroutine(Shake(&noted, e.cell + TesselRandom::Range(0, 2)));
  }
  std::string Play(uint32_t seed) {
    auto& bus = *MarlowEventManager::instance();
    engine::Callback<void(const PopEvent&)> listener(this, &Replay::OnPop);
    bus.AddListener(listener);
    TesselRandom::InitState(seed, seed);
    std::vector<int> cells = ListUtility::CreateIntList(0, 8);
    SortAlgorithm::Shuffle(cells);
    for (int cell : cells)
      FrameLogicTimer::Instance()->StartTimer(TesselRandom::Range(0, 4) * 0.25f,
                                              [&bus, cell] { bus.Raise(PopEvent(cell)); });
    std::string all;
    for (int tick = 0; tick < 20; ++tick) all += Step(0.1f);
    bus.RemoveListener(listener);
    EndLevel();
    return all;
  }
};

TEST_F(Replay, TheSameSeedGivesTheSameLevel) {
  std::string first = Play(11);
  EXPECT_EQ(std::count(first.begin(), first.end(), ' '), 16) << first;
  EXPECT_EQ(Play(11), first);
  EXPECT_NE(Play(12), first);
}

}  // namespace
