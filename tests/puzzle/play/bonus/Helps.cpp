// Tests of everything that helps the player in a level: boosters, tools, bought moves, and the bonus for the remaining
// moves after a win.
#include "engine/script/Scripts.h"
#include "events/ActivityUniqueEvent.h"
#include "events/LevelStartBoostBuffManager.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/Level.h"
#include "puzzle/elements/powers/PuzzlePowerManager.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/play/bonus/BoostTipsManager.h"
#include "puzzle/play/bonus/LastBonusHelper.h"
#include "puzzle/play/bonus/MoreMovePanelHelper.h"
#include "puzzle/play/run/LevelEvents.h"

namespace {

using Tessel::Construct::UserInfoManager;

constexpr const char* Plain = R"(
  moves 12
  pieces
    . . . . .
    . . . . .
    . . . . .
    . . . . .
    . . . . .)";

class HelpsTest : public LevelTest {
 protected:
  static UserInfoManager& Player() { return *UserInfoManager::Instance(); }
  static int Items(NodeType type = NodeType::None) { return Board().GetActiveItemBlocks(type).size(); }
  static int Coins() { return ConstructManager::Instance()->PuzzleResult().RewardCoin; }

  void AwaitGameOver() {
    Await([] { return Game().State() == GameState::GameOver; });
  }
  void StartBonus(const char* drawn = Plain) {
    StartLevel(drawn);
    Game().Level->EndGame(true);
    Frames(70);
  }
};

TEST_F(HelpsTest, BoostersAreChargedButLiveEventBoostsAreFree) {
  ListenFor<ActivityUniqueEvent>([](const ActivityUniqueEvent& e) {
    // At the start of the level, the live events grant two boosts of the fourth kind and one of the fifth. The settings
    // have no fifth kind, so the game must ignore it.
    if (e.Type == ActUniEventType::LevelStart) LevelStartBoostBuffManager::Instance()->RaiseBuff({0, 0, 0, 2, 1});
  });
  PuzzleBoostManager::sBoost = 5;
  StartLevel(Plain);
  EXPECT_EQ(Items(NodeType::Cross), 2);
  EXPECT_EQ(Items(NodeType::HV1), 1);
  EXPECT_EQ(Items(NodeType::Area3), 1);
  EXPECT_EQ(Items(), 4);
  EXPECT_TRUE(Scene().PuzzleBoostMag()->IsDoublePlane);
  EXPECT_EQ(PuzzleGameStatistics::GetBoostId(), (std::vector{60010, 60005}));
  EXPECT_EQ(PuzzleBoostManager::sBoost, 0);
}

TEST_F(HelpsTest, FailedBoosterEffectDoesNotBlockLevel) {
  RunScript("Override('GamePuzzleEffect.PlayBoostEffect', function() error({ 'torn' }) end)", "test");
  PuzzleBoostManager::sBoost = 5;
  StartLevel(Plain);
  EXPECT_EQ(Game().State(), GameState::Running);
  EXPECT_TRUE(TakeLogged("torn"));
  RunScript("Override('GamePuzzleEffect.PlayBoostEffect', nil)", "test");
}

TEST_F(HelpsTest, ABoosterThatFindsNoCellIsNotCharged) {
  PuzzleBoostManager::sBoost = 3;
  PuzzleBoostManager::sPlusMoveStep = 5;
  StartLevel("moves 4\npieces\n  N . N");
  EXPECT_EQ(PuzzleGameStatistics::GetBoostId(), std::vector{60005});
  Frames(90);
  EXPECT_EQ(MovesLeft(), 9);
}

TEST_F(HelpsTest, ExtraMovesSurviveRestartUntilUsedInLevel) {
  const auto look = [this](int moves) {
    StartLevel("moves 4\npieces\n  N . N");
    Frames(90);
    EXPECT_EQ(MovesLeft(), moves);
  };
  PuzzleBoostManager::LoadExtraMoves();  // as at the start of the program
  PuzzleBoostManager::AddExtraMovesForNextLevel(2);
  PuzzleBoostManager::AddExtraMovesForNextLevel(3);
  look(9);
  look(9);
  PuzzleBoostManager::sPlusMoveStep = 0;  // as if the game was killed during that level
  PuzzleBoostManager::LoadExtraMoves();
  look(9);
  // The player watches a video for an additional move. It ends after the level has begun.
  PuzzleBoostManager::AddExtraMovesForNextLevel(1);
  Game().AddMoveStep(1);
  look(5);
  Game().AddMoveStep(1);
  PuzzleBoostManager::LoadExtraMoves();
  look(4);
}

TEST_F(HelpsTest, StoredExtraMovesBelongToTheirPlayer) {
  const std::string his = Player().Info.UDID();
  PuzzleBoostManager::AddExtraMovesForNextLevel(3);
  PuzzleBoostManager::LoadExtraMoves("hers");
  EXPECT_EQ(PuzzleBoostManager::sPlusMoveStep, 0);
  Player().Info.SetUDID("hers");
  PuzzleBoostManager::LoadExtraMoves(his);
  EXPECT_EQ(std::exchange(PuzzleBoostManager::sPlusMoveStep, 0), 3);
}

TEST_F(HelpsTest, BoosterIsSuggestedOnceAfterRepeatedFailures) {
  Ref<BoostTipsManager> tips = BoostTipsManager::Instance();
  for (int failures = 0; failures < tips->ConfigFailedTimes(); ++failures) {
    EXPECT_FALSE(tips->CanShowTips());
    Player().FailedAGame(0);
  }
  EXPECT_TRUE(tips->CanShowTips());
  EXPECT_GE(tips->GetRandomEnabledBoost(), 1);
  EXPECT_FALSE(tips->CanShowTips());
}

TEST_F(HelpsTest, BoosterMissingInPurchaseTableIsNotSuggested) {
  RunScript("Override('PurchaseInfoSheet.GetPurchaseInfoData', function() end)", "test");
  int place = BoostTipsManager::Instance()->GetRandomEnabledBoost();
  RunScript("Override('PurchaseInfoSheet.GetPurchaseInfoData', nil)", "test");
  EXPECT_EQ(place, -1);
  EXPECT_TRUE(TakeLogged("Helper_1 sells nothing"));
}

TEST_F(HelpsTest, HammerIsChargedOnlyForValidCells) {
  OpenWithoutRefill("pieces       layers\n  r _ _ H g    . i . i c");
  Frames(10);
  PuzzlePowerManager& powers = *Scene().PuzzleItemMag();
  for (auto [x, struck] : {std::pair{1, true}, {2, true}, {3, false}, {4, false}, {5, true}})
    EXPECT_EQ(powers.CanUseHammer(Cell(x, 1)), struck) << x;

  Player().AddItem(UserInfoManager::ItemHammer, 2);
  int stock = Player().HammerCount();
  EXPECT_FALSE(powers.TryUsePuzzleItem(PuzzlePowerType::NormalHammer, &Cell(4, 1)));
  EXPECT_TRUE(powers.TryUsePuzzleItem(PuzzlePowerType::NormalHammer, &Cell(1, 1)));
  Frames(30);
  EXPECT_EQ(Player().HammerCount(), stock - 1);
  EXPECT_FALSE(powers.TryPreparePower(&Board(), PuzzlePowerType::SuperHammer));

  StartLevel(Plain);  // leaves the previous level while the hammer strikes
  EXPECT_TRUE(Scene().PuzzleItemMag()->TryPreparePower(&Board(), PuzzlePowerType::SuperHammer));
}

TEST_F(HelpsTest, ToolsThatWouldDoNothingAreNotUsedUp) {
  // Three collectibles: without a layer, on ice and chained. Then a launcher whose only drop is already on the board. A
  // hammer would have no effect on the first and the last of these pieces, so it must not be used up there.
  OpenWithoutRefill("targets DropCollect, WaterDrop2 1\npieces layers\n  D D D W r r g   . i c . D . .");
  Frames(10);
  PuzzlePowerManager& powers = *Scene().PuzzleItemMag();
  Player().AddItem(UserInfoManager::ItemHammer, 5);
  auto paidAt = [&](int x, bool isTakenAway = false) {
    const int stock = Player().HammerCount();
    powers.TryUsePuzzleItem(PuzzlePowerType::NormalHammer, &Cell(x, 1));
    if (isTakenAway) Node(x, 1)->Die();  // as if a cascade removed the piece while the hammer swings
    Frames(70);
    return stock - Player().HammerCount();
  };
  EXPECT_EQ((std::vector{paidAt(1), paidAt(2), paidAt(3), paidAt(4)}), (std::vector{0, 1, 1, 0}));
  EXPECT_EQ(paidAt(7, true), 0);

  powers.exchangeGloveStatus = ExchangeGloveStatus::InUse;
  StartSwap({5, 1}, {6, 1});
  EXPECT_EQ(powers.exchangeGloveStatus, ExchangeGloveStatus::InUse) << "swapping two equal pieces used up the tool";
}

TEST_F(HelpsTest, ToolsInterruptedByLevelEndAreNotUsedUp) {
  for (PuzzlePowerType tool : {PuzzlePowerType::SuperHammer, PuzzlePowerType::ExchangeGlove}) {
    for (bool isTooLate : {false, true}) {
      OpenWithoutRefill("targets Nut 1\npieces\n  b y N r r g r");
      SkipOpening();
      const int item =
          tool == PuzzlePowerType::SuperHammer ? UserInfoManager::ItemSuperHammer : UserInfoManager::ItemExchangeGlove;
      Player().AddItem(item, 1);
      const int stock = Player().GetUserItemQuantity(item);
      Scene().PuzzleItemMag()->TryUsePuzzleItem(tool, &Cell(1, 1));
      if (tool == PuzzlePowerType::ExchangeGlove) StartSwap({1, 1}, {2, 1});
      if (isTooLate) Scene().NotifyTargetAdded(GameTargetType::Nut, -1);  // as if a cascade completed the target first
      Frames(80);
      EXPECT_EQ(stock - Player().GetUserItemQuantity(item), isTooLate ? 0 : 1) << item;
    }
  }
}

TEST_F(HelpsTest, PurchasedMovesAndItemsArriveAndLevelContinues) {
  struct Case {
    int moves, bonus, items, hammers;
  };
  for (Case bought : {Case{3, 21, 0, 0}, {5, 22, 2, 0}, {12, 23, 3, 1}}) {
    StartLevel(Plain);
    Game().SetMoveStep(0);
    AwaitGameOver();
    int hammers = Player().HammerCount();
    const int& ends = CountEvents<GameEndEvent>();
    MoreMovePanelHelper::AddMoveAndPlayOn(bought.moves, bought.bonus);
    Frames(240);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(MovesLeft(), bought.moves);
    EXPECT_EQ(Items(), bought.items);
    EXPECT_EQ(Player().HammerCount() - hammers, bought.hammers);
    EXPECT_FALSE(PlayToEnd());
    EXPECT_EQ(MovesLeft(), 0);
  }
}

TEST_F(HelpsTest, PurchasedMovesRemainIfTargetsWereAlreadyMet) {
  StartLevel(Plain);
  Game().SetMoveStep(0);
  AwaitGameOver();
  Scene().NotifyTargetAdded(GameTargetType::Egg, -1);
  MoreMovePanelHelper::AddMoveAndPlayOn(3, 21);
  Await([] { return Game().State() == GameState::Ending; });
  EXPECT_TRUE(Game().Level->TrueForWin());
  EXPECT_EQ(MovesLeft(), 3);
}

TEST_F(HelpsTest, MissingItemRowDoesNotBlockPurchasedMoves) {
  StartLevel(Plain);
  Game().SetMoveStep(0);
  AwaitGameOver();
  RunScript("Override('ItemBaseInfoSheet.GetItemBaseInfoData', function() end)", "test");
  MoreMovePanelHelper::AddMoveAndPlayOn(5, 22);
  RunScript("Override('ItemBaseInfoSheet.GetItemBaseInfoData', nil)", "test");
  SkipOpening();
  EXPECT_EQ(Game().State(), GameState::Running);
}

TEST_F(HelpsTest, TheLastBonusSpendsEveryMoveAndPaysForEveryPiece) {
  int gold = Player().Gold(), earned = 0;
  ListenFor<LastBonusItemPopEvent>(
      [&](const LastBonusItemPopEvent& e) { earned += LastBonusHelper::GetCoinCount(e.type); });
  StartBonus();
  AwaitGameOver();
  EXPECT_EQ(MovesLeft(), 0);
  EXPECT_EQ(Items(), 0);
  EXPECT_GE(earned, 12 * LastBonusHelper::GetCoinCount(NodeType::H1));
  EXPECT_EQ(Player().Gold() - gold, Game().Level->LevelRawData->Coin + earned);
}

TEST_F(HelpsTest, LastBonusEndsOnSingleCellBoard) {
  Open("moves 3\npieces\n  .");
  Await([] { return Game().State() >= GameState::Running; });
  Game().Level->EndGame(true);
  GameMain::Instance()->StartLastBonus();
  AwaitGameOver();
  EXPECT_EQ(MovesLeft(), 0);
}

TEST_F(HelpsTest, LastBonusWaitsForPiecesThatPopLate) {
  StartLevel("pieces\n  - r g\n  b y b");
  Game().Level->EndGame(true);
  Game().SetMoveStep(0);
  PowerConfiguration::Instance()->PopDelayConfig.clear();
  RunScript(R"(
    local pop, asked = nil, 0
    askedIn = {}
    pop = Override("LastBonusHelper.PopAllItemOnBoard", function(board)
      asked, askedIn[Clock.Frame()] = asked + 1, true
      return asked < 4 or pop(board)
    end))",
            "test");
  Frames(70);
  AwaitGameOver();
  auto frames = RunScript(R"(
    Override("LastBonusHelper.PopAllItemOnBoard", nil)
    local frames = 0
    for _ in pairs(askedIn) do frames = frames + 1 end
    return frames)",
                          "test");
  EXPECT_GE(frames.Get<int>(), 5);
  EXPECT_EQ(Items(), 0);
}

TEST_F(HelpsTest, FailedLastBonusCountsAsSkipped) {
  RunScript("Override('LastBonusHelper.PopSpecifiedTypeItem', function() error({ 'torn' }) end)", "test");
  const int gold = Player().Gold();
  StartBonus();
  AwaitGameOver();
  RunScript("Override('LastBonusHelper.PopSpecifiedTypeItem', nil)", "test");
  EXPECT_TRUE(TakeLogged("torn"));
  EXPECT_GT(Player().Gold() - gold, Game().Level->LevelRawData->Coin);
}

TEST_F(HelpsTest, SkippingLastBonusAtAnyTimeRecordsWinOnce) {
  int wins = 0, length = 0;
  ListenFor<ActivityUniqueEvent>([&](const ActivityUniqueEvent& e) { wins += e.Type == ActUniEventType::LevelSucc; });
  for (StartBonus(); Game().State() != GameState::GameOver; Frames()) ++length;

  for (int frame : {0, 1, 40, length / 2, length - 1, length}) {
    int gold = Player().Gold();
    wins = 0;
    StartBonus();
    Frames(frame);
    LastBonusHelper::ForceSkip();
    Frames(3);
    EXPECT_EQ(Game().State(), GameState::GameOver) << frame;
    Frames(length);
    EXPECT_EQ(wins, 1) << frame;
    EXPECT_EQ(Player().Gold() - gold, Coins()) << frame;
    const int leastForMoves = frame == 0 ? 12 * LastBonusHelper::GetCoinCount(NodeType::H1) : 1;
    EXPECT_GE(Coins(), Game().Level->LevelRawData->Coin + leastForMoves) << frame;
  }
}

TEST_F(HelpsTest, AbandonedLastBonusDoesNotAffectNextLevel) {
  constexpr const char* rocket = "pieces\n  - r g\n  b y b";
  StartBonus(rocket);
  PuzzleNodeInstance& item = *Node(1, 2);
  Await([&] { return LastBonusHelper::CanMergedItemPop(item); });
  StartLevel(rocket);
  EXPECT_FALSE(LastBonusHelper::CanMergedItemPop(*Node(1, 2)));
  LastBonusHelper::sLastBonusItemPopEvent.type = NodeType::Area3;
  MarlowFramework::MarlowEventManager::instance()->Raise(LastBonusHelper::sLastBonusItemPopEvent);
  EXPECT_EQ(Coins(), 0);
}

}  // namespace
