#include <random>

#include "events/OpenEvents.h"
#include "events/flowers/FlowerActivity.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/play/run/LevelResult.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

/// Tests a random order of levels that are won, lost, abandoned, or interrupted because the game is killed. The
/// server's save can replace the local one at any time.
class LevelsInAnyOrderTest : public OpenEventsTest {
 public:
  void SetUp() override {
    OpenEventsTest::SetUp();
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId",
          "Act_MainThread,1,\"Level-Acc,2\",7\nAct_MainThread,2,\"Level-Acc,3\",7\nAct_MainThread,3,\"Level-Acc,4\",7");
    Install();
    Restart();
    EnterHome();
    gold = Player()->Gold();
    staysToday = true;
  }
  /// At each start of the game, OpenEventsTest advances the time by an hour. These tests start the game so often that
  /// the events would end. So the time stays the same if `staysToday` is set.
  void Start() override {
    if (staysToday)
      EventsTest::Start();
    else
      OpenEventsTest::Start();
  }

  // The expected state. AddWinToExpected() and AddLossToExpected() update it.
  int gold = 0, flowers = 0, streak = 0, won = 0;
  bool plays = false, hasMoved = false, staysToday = false;

  void AddWinToExpected() {
    ++won;
    if (++streak >= 2 && flowers < 2) ++flowers, streak = 0;
    plays = hasMoved = false;
  }
  void AddLossToExpected() {
    if (hasMoved) flowers = flowers == 2 ? 0 : std::max(flowers - 1, 0), streak = 0;
    plays = hasMoved = false;
  }
  int Lit() const { return (won >= 2) + (won >= 5) + (won >= 9); }

  // Actions of the player.
  void Begin() {
    if (plays) return;
    plays = true;
    PuzzleGameMain::Create();
    RaiseEvent(ActUniEventType::LevelStart);
  }
  void Move() {
    if (!plays || hasMoved) return;
    hasMoved = true;
    RaiseEvent(ActUniEventType::LevelStartCost);
  }
  void DestroyLevel() { PuzzleGameMain::Instance()->SimpleSingleton<PuzzleGameMain>::Destroy(), Frames(); }
  void Win() {
    if (!hasMoved) return;
    Info().SetLevel(Info().Level() + 1);
    RaiseEvent(ActUniEventType::LevelSucc);
    Player()->SaveData();
    DestroyLevel();
    AddWinToExpected();
  }
  void Lose() {
    if (!plays) return;
    if (hasMoved) RaiseEvent(ActUniEventType::LevelFail);
    DestroyLevel();
    AddLossToExpected();
  }
  void KillGameInLastBonus() {
    if (!hasMoved) return;
    Player()->SaveData();
    LevelResult{.PlayerLevel = Info().StoredLevel(), .HasCostMove = true}.Store();
    KillAndStart();
    GameMain::ApplyStoredWin();
    AddWinToExpected();
  }
  void KillGame() {
    KillAndStart();
    AddLossToExpected();
  }
  void GoHome() {
    if (!plays) EnterHome();
  }
  void RecreateEventsFromSave() { Events()->InitActivityData(); }
};

TEST_F(LevelsInAnyOrderTest, RandomLevelSequenceKeepsEventProgressCorrect) {
  using Deed = void (LevelsInAnyOrderTest::*)();
  using Me = LevelsInAnyOrderTest;
  const std::pair<const char*, Deed> deeds[] = {{"begins", &Me::Begin},
                                                {"begins", &Me::Begin},
                                                {"moves", &Me::Move},
                                                {"moves", &Me::Move},
                                                {"wins", &Me::Win},
                                                {"wins", &Me::Win},
                                                {"loses", &Me::Lose},
                                                {"is home", &Me::GoHome},
                                                {"server", &Me::RecreateEventsFromSave},
                                                {"dies", &Me::KillGame},
                                                {"dies winning", &Me::KillGameInLastBonus}};
  std::mt19937 random(7);
  std::string story;
  for (int step = 0; step < 200; ++step) {
    const auto& [name, deed] = deeds[random() % std::size(deeds)];
    story += std::string(name) + ", ";
    (this->*deed)();
    const auto boxes = Events()->GetActivity<FlowerActivity>(Flowers);
    const int lanterns = static_cast<int>(Events()->GetActivity(Lanterns)->GetTotalProgress());
    ASSERT_EQ(std::tuple(boxes->GetFlowerLevel(), boxes->GetFlowerProgress(), lanterns, Player()->Gold() - gold),
              std::tuple(flowers, streak, std::min(won, 9), 100 * Lit()))
        << story;
  }
}

}  // namespace
