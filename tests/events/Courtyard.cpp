#include "Activity.pb.h"
#include "engine/ui/Slider.h"
#include "events/Events.h"
#include "events/UnseenPrizeList.h"
#include "events/courtyard/ConstructActivityProgressBar.h"
#include "events/courtyard/ConstructConfigurableActivity.h"
#include "events/courtyard/ConstructPreSuccData.h"
#include "events/courtyard/LongestNight.h"
#include "home/scene/ConstructDataManager.h"
#include "home/story/screenplays/PauseManager.h"
#include "player/cloud/SaveBase.h"

namespace {

/// Tests of the courtyard event. It sells three decorations from 0:00 to 23:00, and its reward period ends at 23:30.
/// The first and the third decoration also include a gift.
class CourtyardTest : public EventsTest {
 protected:
  static constexpr const char* Event = ActivityManager::CONSTRUCT_LUNARFESTIVAL_2020;
  static constexpr int Evening = 23 * 3600;

  void SetUp() override {
    EventsTest::SetUp();
    Sheet("Activity/ActivityContentInfo", "ActivityId,EntranceIds,EndSpot,SummaryPlot",
          Format("{0},Courtyard,all decked,summary", Event));
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId",
          Format("{0},1,\"JustConf-Ge,1\",7\n{0},2,\"JustConf-Ge,3\",7", Event));
    Sheet("Activity/ActivityCurrencyInfo", "CurrencyID,ActivityId,ClaimRatio,MaxLimit",
          Format("50102,{0},3,50", Event));
    Sheet("Repair/RepairBaseInfoEx", "RepairId,DecStyle",
          "tree,Norm\ntree,Yalda\nbeds,1\nbeds,Yalda\npool,1\npool,Yalda\ntable,1\ntable,Yalda");
    Sheet("Repair/RepairGroupInfo", "GroupId,RepairIds,DecStyle,DecCost,PostScreenplay,UseByActivityId",
          Format("lamps,tree,Yalda,6,lamps up,{0}\nquilts,\"beds,pool\",Yalda,6,quilts "
                 "down,{0}\nfeast,table,Yalda,6,melons in,{0}",
                 Event));
    StartWithCalendar(Format("{0},1,0000,0000,2300,2330\nAct_Double_Construct,1,0200,0200,0400,0400", Event));
    RecordStartedScenes();
  }

  static Ref<ConstructConfigurableActivity> Yalda() {
    return Events()->GetActivity<ConstructConfigurableActivity>(Event);
  }
  void AdvanceToTimeOfDay(int seconds) {
    EventsTest::AdvanceToTimeOfDay(seconds);
    Events()->OnPreConstructEnter();
  }
  static void Win(const std::string& actId = "") { RaiseEvent(ActUniEventType::LevelSucc, actId); }
  /// Buys a decoration like the panel does, but without a progress bar. Returns false if it can't be bought.
  static bool Buy(const std::string& group) {
    const auto show = Yalda()->BuyFacilityStyle(group);
    if (show) show(nullptr, {});
    return static_cast<bool>(show);
  }
};

TEST_F(CourtyardTest, MainLevelsEarnTokensAndTwiceOnDoubleDay) {
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Win();
  Win("Act_HawaiiTrip");
  EXPECT_EQ(Yalda()->GetTokenValue(), 3);
  AdvanceToTimeOfDay(3 * 3600);
  EXPECT_EQ(Yalda()->GetAddTokenValue(), 6);
  Win();
  EXPECT_EQ(Yalda()->GetTokenValue(), 9);
  AdvanceToTimeOfDay(Evening);
  Win();
  EXPECT_EQ(Yalda()->GetTokenValue(), 9);
}

TEST_F(CourtyardTest, DecorationPurchaseChargesAndRewardsOnceDespiteKill) {
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(5);
  EXPECT_FALSE(Buy("lamps"));
  Yalda()->SetTokenValue(18);

  const int gold = Player()->Gold();
  const auto show = Yalda()->BuyFacilityStyle("lamps");
  ASSERT_TRUE(show);
  EXPECT_TRUE(PauseManager::IsPause("lamps up"));
  Frames();
  KillAndStart();
  EXPECT_EQ(Yalda()->GetTokenValue(), 12);
  EXPECT_EQ(Player()->Gold(), gold + 100);
  EXPECT_FALSE(Buy("lamps"));

  // The player buys the decoration "quilts", which has no gift. The save has no record yet of the facilities that it
  // changes. So the story must still ask the player to choose a style for each of them.
  EXPECT_TRUE(Buy("quilts"));
  EXPECT_FALSE(Buy("quilts"));
  EXPECT_EQ(Player()->Gold(), gold + 100);
  const auto pool = ConstructDataManager::Instance()->RepairDataHolder().GetRepairData("pool", false);
  EXPECT_TRUE(pool && pool->IsPaid("Yalda") && pool->IsLastSelectDefault());

  EXPECT_TRUE(Buy("feast"));
  EXPECT_EQ(Player()->Gold(), gold + 200);
  EXPECT_EQ(Yalda()->GetTokenValue(), 0);
  EXPECT_TRUE(PauseManager::IsPause("melons in"));
  EXPECT_EQ(TakeStartedScenes(), "") << "a scene started before the gift was shown";
  TakeScriptEvent("PanelDayOverBonus2").Get<Callback<void()>>("OnFinish")();
  EXPECT_FALSE(PauseManager::IsPause("melons in"));
  EXPECT_EQ(TakeStartedScenes(), "all decked ");
}

TEST_F(CourtyardTest, CancelledOrUnaffordablePurchaseOpensPanelDuringSale) {
  for (const auto& [time, leadsBack] : {std::pair(3600, true), {Evening, false}}) {
    AdvanceToTimeOfDay(time);
    Events()->JoinActivity(Event);
    Yalda()->OnBuyDecCancel();
    Yalda()->OnBuyDecLackOfCoin();
    for (const std::string panel : {"ConstructMain", "CoinNotEnoughTip"})
      EXPECT_EQ(static_cast<bool>(TakeScriptEvent("ConstructAct/LunarFestival/CSP" + panel)), leadsBack)
          << panel << time;
  }
}

TEST_F(CourtyardTest, PurchasesOfEarlierRunCountTowardsFinalScene) {
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(12);
  EXPECT_TRUE(Buy("lamps") && Buy("quilts"));

  AdvanceToTimeOfDay(Evening + 3000);
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  const int gold = Player()->Gold();
  Yalda()->SetTokenValue(6);
  EXPECT_TRUE(Buy("feast"));
  EXPECT_EQ(Player()->Gold(), gold + 100);
  TakeScriptEvent("PanelDayOverBonus2").Get<Callback<void()>>("OnFinish")();
  EXPECT_EQ(TakeStartedScenes(), "all decked ");
}

TEST_F(CourtyardTest, HomeStaysNightUntilSaleEnds) {
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(18);
  for (const char* group : {"lamps", "quilts", "feast"}) Buy(group);
  EXPECT_TRUE(LongestNight::IsNow());
  AdvanceToTimeOfDay(Evening + 60);
  EXPECT_FALSE(LongestNight::IsNow());

  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  EXPECT_TRUE(LongestNight::IsNow());
  Events()->DestroyAllActivity();  // as after a start of the game without an answer from the server
  EXPECT_TRUE(LongestNight::IsNow());
  TimeUtility::SaveTimeOffset(Evening);
  EXPECT_FALSE(LongestNight::IsNow());
}

TEST_F(CourtyardTest, StageWithoutBonusFinishesPurchaseImmediately) {
  Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList", Format("{0},1,\"JustConf-Ge,1\"", Event));
  Install();
  Restart();
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(6);
  EXPECT_TRUE(Buy("lamps"));
  EXPECT_FALSE(TakeScriptEvent("PanelDayOverBonus2") || PauseManager::IsPause("lamps up"));
  EXPECT_EQ(TakeStartedScenes(), "all decked ");
}

TEST_F(CourtyardTest, PurchaseFinishesWhenGiftPanelCannotOpen) {
  Override("Tessel.Lua.LuaManager.OpenLuaPanel", "function() end");
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(6);
  EXPECT_TRUE(Buy("lamps"));
  EXPECT_FALSE(PauseManager::IsPause("lamps up")) << "the home stays paused after the purchase";
  EXPECT_EQ(UnseenPrizeList::All().size(), 1u) << "the unseen gift was not recorded";
}

TEST_F(CourtyardTest, LeftoverTokensAreExchangedOnceDespiteTwoRequests) {
  using Answer = Callback<void(int, const std::vector<Protocol::UserItem>&)>;
  Override("ActivityCurrencyRecycler.RecycleCoinOnNetwork",
           "function(_, count, answer) Asked = (Asked or 0) + 1 Answer = answer return count > 0 end");
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Win();
  AdvanceToTimeOfDay(Evening + 60);
  Yalda()->InitializeActivity();
  const auto first = ScriptGlobal<Answer>("Answer");
  Yalda()->InitializeActivity();
  const auto second = ScriptGlobal<Answer>("Answer");
  EXPECT_EQ(ScriptGlobal<int>("Asked"), 2);
  EXPECT_FALSE(Yalda()->ProcessScreenplay(false)) << "the event ended before its tokens were exchanged";

  Protocol::UserItem coins;
  coins.set_itemid(20001), coins.set_quantity(30);
  first(Protocol::SERVER_ERROR, {coins});
  Yalda()->SetTokenValue(1);
  first(Protocol::OK, {coins});
  EXPECT_FALSE(Yalda()->OpenRecyclePanel()) << "the exchange opened although the number of tokens has changed";
  Yalda()->SetTokenValue(3);
  const int gold = Player()->Gold();
  first(Protocol::OK, {coins});
  KillAndStart();
  ASSERT_TRUE(Yalda()->OpenRecyclePanel());
  const auto panel = TakeScriptEvent("ConstructAct/LunarFestival/CSPRecycleCoin");
  EXPECT_EQ(panel.Get<int>("RecycleFromValue"), 3);
  SaveBase::RecordNextUpload();
  for (int press = 0; press < 2; ++press) panel.Get<Callback<void()>>("onApply")();
  EXPECT_TRUE(LocalSave::Now().HasChangedSince(SaveBase::Read()));
  EXPECT_FALSE(LocalSave::Now().HasGainedSince(SaveBase::Read()))
      << "exchanged tokens count as progress that only this device has";
  second(Protocol::OK, {coins});
  EXPECT_FALSE(Yalda()->OpenRecyclePanel());
  EXPECT_EQ(Player()->Gold(), gold + 30);
}

TEST_F(CourtyardTest, EventEndSceneComesBeforeOtherEventInvitations) {
  Override("ActivityCurrencyRecycler.RecycleCoinOnNetwork",
           "function(_, count, answer) Answer = answer return count > 0 end");
  Sheet("Activity/ActivityContentInfo", "ActivityId,FirstStartSpot,StartPanel",
        "Act_FlowerDecoration,flowers,\nAct_MainThread,lanterns,Lanterns");
  StartWithCalendar(
      Format("Act_MainThread,1,0000,0000,2330,2330\n{0},1,0000,0000,1200,2330\n"
             "Act_FlowerDecoration,1,1200,1200,2330,2330",
             Event));
  const auto comeHome = [] {
    bool hasScene = false;
    Events()->ActivityEnterScreenplay(hasScene);
    return TakeStartedScenes();
  };
  AdvanceToTimeOfDay(3600);
  EXPECT_EQ(comeHome(), "lanterns>Lanterns ");
  ScriptGlobal<Callback<void(bool, std::string)>>("Over")(false, "");
  Win();
  AdvanceToTimeOfDay(13 * 3600);
  Yalda()->InitializeActivity();
  Protocol::UserItem coins;
  coins.set_itemid(20001), coins.set_quantity(30);
  ScriptGlobal<Callback<void(int, const std::vector<Protocol::UserItem>&)>>("Answer")(Protocol::OK, {coins});
  KillAndStart();
  EXPECT_EQ(comeHome(), "");
  const auto panels = Events()->GetPopupPanelList();
  ASSERT_EQ(panels.size(), 2u) << "the wrong number of pop-ups is waiting";
  EXPECT_TRUE(panels[0]());
  TakeScriptEvent("ConstructAct/LunarFestival/CSPRecycleCoin").Get<Callback<void()>>("onApply")();
  EXPECT_EQ(comeHome(), "flowers ");
}

TEST_F(CourtyardTest, LeftoverTokensAreExchangedOnlyAfterEverythingIsBought) {
  Override("ActivityCurrencyRecycler.RecycleCoinOnNetwork",
           "function(_, count, answer) Answer = answer return count > 0 end");
  const auto comeHome = [] {
    size_t opened = 0;
    for (const auto& open : Events()->GetPopupPanelList()) opened += open();
    return opened;
  };
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Yalda()->SetTokenValue(20);
  EXPECT_TRUE(Buy("lamps") && Buy("quilts"));
  AdvanceToTimeOfDay(Evening + 3000);
  EXPECT_EQ(comeHome(), 0u);
  EXPECT_EQ(Yalda()->GetTokenValue(), 8) << "the tokens were not kept for the next run";

  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  EXPECT_TRUE(Buy("feast"));
  EXPECT_EQ(comeHome(), 0u);
  AdvanceToTimeOfDay(Evening + 3000);
  Yalda()->SetEnabled(false);  // the server no longer reports a run of this event
  EXPECT_EQ(comeHome(), 0u) << "the server was asked although the event is switched off";
  Protocol::UserItem coins;
  coins.set_itemid(20001), coins.set_quantity(30);
  ScriptGlobal<Callback<void(int, const std::vector<Protocol::UserItem>&)>>("Answer")(Protocol::OK, {coins});
  EXPECT_EQ(comeHome(), 1u);
  const int gold = Player()->Gold();
  TakeScriptEvent("ConstructAct/LunarFestival/CSPRecycleCoin").Get<Callback<void()>>("onApply")();
  EXPECT_EQ(Player()->Gold(), gold + 30);
  EXPECT_EQ(comeHome(), 0u);
}

TEST_F(CourtyardTest, TokensExchangedUnderFastClockAreRestored) {
  Override("ActivityCurrencyRecycler.RecycleCoinOnNetwork",
           "function(_, count, answer) Answer = answer return count > 0 end");
  AdvanceToTimeOfDay(3600);
  Events()->JoinActivity(Event);
  Win();
  Protocol::UserItem coins;
  coins.set_itemid(20001), coins.set_quantity(30);
  const auto answer = [&] {
    ScriptGlobal<Callback<void(int, const std::vector<Protocol::UserItem>&)>>("Answer")(Protocol::OK, {coins});
  };
  for (bool isAnsweredInTime : {true, false}) {
    TimeUtility::SaveTimeOffset(Evening - 3000);
    Yalda()->InitializeActivity();
    if (isAnsweredInTime) answer();
    EXPECT_EQ(Yalda()->GetTokenValue(), isAnsweredInTime ? 0 : 3);
    TimeUtility::SaveTimeOffset(0);
    if (!isAnsweredInTime) answer();
    Restart();
    EXPECT_EQ(Yalda()->GetTokenValue(), 3);
    EXPECT_FALSE(Yalda()->OpenRecyclePanel());
  }
  // The clock is a day fast at first, then it is corrected. Each time the player joins the event and wins a level. All
  // tokens must be counted.
  for (int day : {1, 0}) {
    TimeUtility::SaveTimeOffset(day * Day);
    Restart();
    Events()->JoinActivity(Event);
    Win();
  }
  EXPECT_EQ(Yalda()->GetTokenValue(), 9);

  // At the end of the event, the player's remaining tokens become gold. If the player doesn't collect this gold before
  // the event's next run, the event must still owe it to the player.
  AdvanceToTimeOfDay(Evening + 60);
  Yalda()->InitializeActivity();
  answer();
  AdvanceToTimeOfDay(Evening + 3000);
  EXPECT_TRUE(Yalda()->HasUnclaimedRewards()) << "the event forgot the coins that it owes the player";
  AdvanceToTimeOfDay(3600);
  Restart();
  Events()->JoinActivity(Event);
  Win();
  Restart();
  ASSERT_TRUE(Yalda()->OpenRecyclePanel());
  TakeScriptEvent("ConstructAct/LunarFestival/CSPRecycleCoin").Get<Callback<void()>>("onApply")();
  EXPECT_EQ(Yalda()->GetTokenValue(), 3);
  EXPECT_FALSE(Yalda()->ProcessScreenplay(false)) << "the event ended although its run continues";
  Yalda()->SetTokenValue(0);
  AdvanceToTimeOfDay(Evening + 60);
  EXPECT_TRUE(Yalda()->ProcessScreenplay(false));
  EXPECT_EQ(TakeStartedScenes(), "summary ");
}

TEST_F(CourtyardTest, DestroyedProgressBarReleasesUiLock) {
  RunScript("Locks = {}", "locks");
  Override("Tessel.Lua.LuaManager.LockUI", "function(name) Locks[name] = true end");
  Override("Tessel.Lua.LuaManager.UnLockUI", "function(name) Locks[name] = nil end");
  const auto bar = SceneObject::Make("Bar")->Add<ConstructActivityProgressBar>();
  bar->Progressbar = SceneObject::Make("Slide", bar->Object())->Add<Slider>();
  bar->MoveProcess(0.5f, {});
  EXPECT_TRUE(ScriptGlobal<ScriptTable>("Locks").Get<bool>("Bar"));
  bar->Object()->Destroy();
  Frames();
  EXPECT_FALSE(ScriptGlobal<ScriptTable>("Locks").Get<bool>("Bar"));
}

}  // namespace
