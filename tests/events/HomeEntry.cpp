#include "events/OpenEvents.h"

namespace {

using HomeEntryTest = OpenEventsTest;

TEST_F(HomeEntryTest, TheLatestRowIsGreetedAndTheOthersJoinInSilence) {
  EXPECT_EQ(EnterHome(), "flowers>Flowers ");
  EXPECT_TRUE(Events()->IsActivityOpen(Flowers));
  EXPECT_TRUE(Events()->IsActivityOpen(Lanterns));
  EXPECT_EQ(Taken("Unlocked"), "lane ") << "the lanterns' mark on the home comes without their scene";
  EXPECT_TRUE(Events()->GetPopupPanelList().empty()) << "a start panel comes only after its scene";

  EXPECT_EQ(EnterHome(), "");
  EXPECT_EQ(Taken("Unlocked"), "lane ") << "nothing of it is saved";

  Restart(24 * 3600);
  EXPECT_EQ(EnterHome(), "flowers again>Flowers ");
}

TEST_F(HomeEntryTest, AQuestsSceneIsNotInterrupted) {
  Events()->RunSuccessPlay(Lanterns);
  EXPECT_EQ(EnterHome(true), "");
  EXPECT_TRUE(Events()->IsActivityOpen(Flowers));
  EXPECT_EQ(EnterHome(), "one lit> ") << "a prize's scene waits for the next entry";
  EXPECT_EQ(EnterHome(), "");
}

TEST_F(HomeEntryTest, APanelOfTheQueueFindsItsEventAfterAServersSave) {
  EnterHome();
  Restart();
  auto panels = Events()->GetPopupPanelList();
  ASSERT_EQ(panels.size(), 2u);
  Events()->InitActivityData();
  EXPECT_TRUE(panels[0]());
  EXPECT_EQ(Told("Lanterns").Get<std::string>("actId"), Lanterns);
  EXPECT_FALSE(panels[0]()) << "once a start of the game";
  Events()->DestroyAllActivity();
  EXPECT_FALSE(panels[1]());
}

}  // namespace
