#include "events/OpenEvents.h"

#include "engine/ui/TextGraphic.h"
#include "events/entrances/ActivityEntranceManager.h"
#include "ui/panels/PopPanelManager.h"

namespace {

using HomeEntryTest = OpenEventsTest;

TEST_F(HomeEntryTest, EventsJoinOnHomeEntryAndRepeatUnfinishedGreeting) {
  EXPECT_EQ(EnterHome(), "flowers>Flowers ");
  EXPECT_TRUE(Events()->IsActivityOpen(Flowers));
  EXPECT_TRUE(Events()->IsActivityOpen(Lanterns));
  EXPECT_EQ(TakeScriptText("Unlocked"), "lane ") << "the event did not unlock its object in the home";
  EXPECT_TRUE(Events()->GetPopupPanelList().empty()) << "the start panel opened before the event's scene";

  KillAndStart();
  EXPECT_EQ(EnterHome(), "flowers>Flowers ") << "an interrupted greeting was not repeated";
  EXPECT_EQ(TakeScriptText("Unlocked"), "lane ") << "the object was not unlocked again after a restart";
  EndScene();
  EXPECT_EQ(EnterHome(), "lanterns>Lanterns ") << "the second event did not greet the player";
  EndScene();
  EXPECT_EQ(EnterHome(), "");

  for (const char* scene : {"again", "later", "again"}) {
    Restart(24 * 3600);
    EXPECT_EQ(EnterHome(), Format("flowers {0}>Flowers ", scene));
    EndScene();
  }
}

TEST_F(HomeEntryTest, UnplayedFirstGreetingPlaysInLaterRun) {
  EnterHome();
  Restart(24 * 3600);
  EXPECT_EQ(EnterHome(), "flowers>Flowers ");
}

TEST_F(HomeEntryTest, PlayedEventLevelSkipsGreetingOfThatRun) {
  for (const char* next : {"lanterns>Lanterns ", "lanterns again>Lanterns "}) {
    EXPECT_EQ(EnterHome(true), "") << "the event interrupted a quest's scene";
    RaiseEvent(ActUniEventType::LevelStartCost, Flowers);
    KillAndStart();
    EXPECT_EQ(EnterHome(), next);
    EndScene();
    EXPECT_EQ(EnterHome(), "");
    Restart(24 * Hour);
  }
  EXPECT_EQ(EnterHome(), "flowers again>Flowers ") << "the second run began with the first greeting";
}

TEST_F(HomeEntryTest, NearlyFinishedEventDoesNotInvitePlayer) {
  const int startTakes = Hour;
  const auto comeLate = [&] { Restart(Events()->GetSecondsToClose(Flowers) - startTakes - Hour / 2); };
  comeLate();
  EXPECT_EQ(EnterHome(), "") << "an event invited the player although it is nearly over";
  Restart(12 * Hour);
  PlayGreetings();
  const auto opened = [] {
    const auto panels = Events()->GetPopupPanelList();
    return std::ranges::count_if(panels, [](const auto& open) { return open(); });
  };
  Restart();
  EXPECT_EQ(opened(), 2);
  comeLate();
  EXPECT_EQ(opened(), 0);
}

TEST_F(HomeEntryTest, QueuedPanelIsSkippedAfterEventIsCompleted) {
  PlayGreetings();
  Restart();
  const auto panels = Events()->GetPopupPanelList();
  ASSERT_EQ(panels.size(), 2u);
  Events()->GetActivity(Lanterns)->MarkStagesRewarded(100);
  Events()->UpdateActivity(Lanterns);
  EXPECT_FALSE(panels[0]());
  EXPECT_TRUE(panels[1]());
}

/// Tests of the scene that tells the player that a live event is over. The lantern event ends at 12:00. Players with a
/// win in this event can see the scene until 23:00.
struct Farewells : HomeEntryTest {
  static constexpr int Noon = 12 * Hour;
  void SetUp() override {
    HomeEntryTest::SetUp();
    Sheet("Activity/ActivityContentInfo", "ActivityId,FirstStartSpot,StartSpot,SummaryPlot",
          "Act_MainThread,lanterns,lanterns again,bye\nAct_FlowerDecoration,flowers,flowers again,");
    StartWithCalendar("Act_MainThread,1,0000,0000,1200,2300\nAct_FlowerDecoration,1,1200,1200,2300,2300");
  }
  static void Win() {
    MarlowFramework::MarlowEventManager::instance()->Raise(AttribEvent::CreateEvent(AttribType::Level, 2, 1));
  }
};

TEST_F(Farewells, EventFarewellPlaysOnceBeforeOtherGreetings) {
  const Callback<void()> cases[] = {[] { PlayGreetings(); }, [] { EnterHome(true); },
                                    [] { EnterHome(true), RaiseEvent(ActUniEventType::LevelStartCost, Lanterns); }};
  for (const auto& meet : cases) {
    meet();
    Win();
    AdvanceToTimeOfDay(Noon + Hour);
    if (&meet == cases) EXPECT_EQ(EnterHome(), "bye ");
    EXPECT_TRUE(EnterHome().starts_with("flowers"));
    PlayGreetings();
    Restart(Day - Noon - Hour);
  }
}

TEST_F(Farewells, NewEventGreetsAfterFarewell) {
  PlayGreetings();
  Win();
  AdvanceToTimeOfDay(Noon + Hour);
  EXPECT_EQ(EnterHome(), "bye ");
  Override("AttentionGate.CurrentHolder", "function() return AttentionGate.Holder.Nobody end");
  PopPanelManager::Instance()->ShowNextPanel();
  Frames(1);
  EXPECT_EQ(TakeStartedScenes(), "flowers ");
}

TEST_F(Farewells, LocalRunEndsWithFarewell) {
  Sheet("Activity/ActivityForceLocalInfo", "ActivityId,Sn,Condition,DurationSeconds", "Act_MainThread,1,,43200");
  StartWithCalendar("Act_MainThread,0,203001010000,203001010000,203001020000,203001020000");
  PlayGreetings();
  Win();
  Pass(Noon + 1);
  KillAndStart();
  EXPECT_EQ(EnterHome(), "bye ");
  KillAndStart();
  EXPECT_EQ(EnterHome(), "");
}

TEST_F(HomeEntryTest, GreetingScenesAlternateDespiteSkippedEntries) {
  PlayGreetings();
  for (const char* scene : {"again", "later", "again"}) {
    Restart(24 * 3600);
    EXPECT_EQ(EnterHome(true), "") << "the event interrupted a quest's scene";
    Restart(24 * 3600);
    EXPECT_EQ(EnterHome(), Format("flowers {0}>Flowers ", scene));
    EndScene();
  }
}

TEST_F(HomeEntryTest, EventUnlockedDuringLevelStillCountsItsWin) {
  using enum EStartLevelComponentUsage;
  EXPECT_TRUE(Widgets(StartLevel).empty());
  MarlowFramework::MarlowEventManager::instance()->Raise(AttribEvent::CreateEvent(AttribType::Level, 2, 1));
  RaiseEvent(ActUniEventType::LevelSucc);
  EXPECT_TRUE(Widgets(LevelSucc).empty());
  EnterHome();
  EXPECT_EQ(Widgets(StartLevel).size(), 2u);
  EXPECT_EQ(Events()->GetActivity(Lanterns)->GetProgress(0), 1);
}

TEST_F(HomeEntryTest, EventScenesWaitForQuestScene) {
  Events()->RunSuccessPlay(Lanterns);
  EXPECT_EQ(EnterHome(true), "");
  EXPECT_TRUE(Events()->IsActivityOpen(Flowers));
  EXPECT_EQ(EnterHome(), "one lit ") << "the scene of a prize did not play at the next entry";
  EXPECT_EQ(EnterHome(), "flowers>Flowers ") << "the greeting did not follow at the entry after that";
}

TEST_F(HomeEntryTest, PrizeSceneOfReplacedSaveIsNotPlayed) {
  PlayGreetings();
  Events()->RunSuccessPlay(Lanterns);
  Events()->InitActivityData();
  EXPECT_EQ(EnterHome(), "");
}

TEST_F(HomeEntryTest, QueuedPanelOpensOnceAfterServerSaveIsLoaded) {
  PlayGreetings();
  Restart();
  auto panels = Events()->GetPopupPanelList();
  ASSERT_EQ(panels.size(), 2u);
  Events()->InitActivityData();
  EXPECT_TRUE(panels[0]());
  EXPECT_EQ(TakeScriptEvent("Lanterns").Get<std::string>("actId"), Lanterns);
  EXPECT_FALSE(panels[0]()) << "the panel opened twice";
  Events()->DestroyAllActivity();
  EXPECT_FALSE(panels[1]());
}

TEST_F(HomeEntryTest, IdleEntranceIconsDoNotAllocate) {
  Write(
      "Resources/Prefabs/UI/Entrance/Icon.prefab",
      R"({ "name": "Icon", "id": "icon", "RichText": {}, "ActivityEntranceCallbackEntity": { "CountDownText": "#icon" } })");
  Sheet("Activity/ActivityEntranceInfo", "EntranceId,IconPath", "a,Icon\nb,Icon\nc,Icon");
  Install();
  Restart();
  EnterHome();
  for (const char* id : {"a", "b", "c"})
    ActivityEntranceManagerContainer::Instance()->RegisterActivityEntrance(id, Flowers, {});
  auto bars = SceneObject::Make("Bars");
  bars->SetActive(false);
  auto icons = bars->Add<ActivityEntranceManager>();
  icons->LeftSideRoot = bars->GetTransform();
  bars->SetActive(true);
  EXPECT_EQ(bars->ChildCount(), 3);
  Frames(8, 0.25);
  EXPECT_NE(bars->Child(0)->Get<RichText>()->Text(), "");
  EXPECT_EQ(Allocations([&] { icons->OnTick(1), icons->CheckEntrance(); }), 0);
}

}  // namespace
