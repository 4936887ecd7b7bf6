#include "ui/panels/PopPanelManager.h"

#include "content/Assets.h"
#include "engine/script/Scripts.h"
#include "ui/panels/FullScreenManager.h"

namespace {

class PopPanelManagerTest : public AssetsTest {
 protected:
  void SetUp() override {
    AssetsTest::SetUp();
    Override("PlayerTurn.IsFree", "function() return isBusy ~= true end");
  }
};

TEST_F(PopPanelManagerTest, TheQuestsGreetOnlyWhenNothingElseHas) {
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  Override("QuestManager.CheckAutoOpenQuestPanel", "function() questsAsked = questsAsked + 1 return true end");
  for (bool anotherOpens : {false, true}) {
    RunScript("questsAsked = 0", "test");
    queue->AddShowPanelFunc([&] { return anotherOpens; });
    queue->AddEnterConstructShowPanels();
    queue->AddEnterConstructShowPanels();
    for (int handOver = 0; handOver < 3; ++handOver) queue->ShowNextPanel();
    EXPECT_EQ(ScriptGlobal<int>("questsAsked"), anotherOpens ? 0 : 1);
  }
}

TEST_F(PopPanelManagerTest, TheNextOneWaitsForThePlayerAndComesOnce) {
  int shown = 0;
  for (int check = 0; check < 2; ++check) PopPanelManager::Instance()->AddShowPanelFunc([&] { return ++shown > 0; });
  RunScript("isBusy = true", "test");
  for (int request = 0; request < 2; ++request) PopPanelManager::Instance()->ShowNextPanel();
  Frames(8, 0.25);
  EXPECT_EQ(shown, 0);
  RunScript("isBusy = false", "test");
  Frames(8, 0.25);
  EXPECT_EQ(shown, 1);
}

/// With everything due at once, and so many windows before the queue begins.
TEST_F(PopPanelManagerTest, NoMoreThanThreeWindowsGreetAndTheDailyGiftIsAmongThem) {
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  for (auto [name, check] : {std::pair{"purchase", "Tessel.Vesmer.PayHelper.CheckUnfinishPurchase"},
                             {"letter", "UpdateVersionRewardHelper.CheckShowUpdateVerisonPanel"},
                             {"lives", "Tessel.Construct.UserInfoManager.CheckShowLifePanel"},
                             {"gift", "DailyRewardManager.CheckAndShowDailyReward"},
                             {"pack", "PackPushManager.CheckAndShowPack"},
                             {"offer", "GiftOnSaleManager.CheckPopSpecialOfferGift"}})
    Override(check, Format("function() shown = shown .. '{0} ' return isDue == nil or isDue == '{0}' end", name));
  const auto shown = [&](int before) {
    RunScript("shown = ''", "test");
    queue->Reset();
    for (int window = 0; window < before; ++window) queue->CountWindow();
    queue->AddEnterConstructShowPanels();
    for (int handOver = 0; handOver < 6; ++handOver) queue->ShowNextPanel();
    return ScriptGlobal<std::string>("shown");
  };
  EXPECT_EQ(shown(0), "purchase letter gift ");
  EXPECT_EQ(shown(1), "purchase gift ") << "a live event's panel came first";
  RunScript("isDue = 'offer'", "test");
  EXPECT_EQ(shown(2), "gift pack offer ");
  EXPECT_EQ(shown(3), "");
}

using FullScreenManagerTest = EngineTest;

TEST_F(FullScreenManagerTest, TurnsWhereItStandsAndKeepsACallbackStoredForTheNextFade) {
  Ref<FullScreenManager> screen = FullScreenManager::Instance();
  std::string heard;
  screen->FadeIn();
  Frames(2, 0.125);
  screen->FadeOut([&] {
    heard += "clear ";
    screen->FadeIn([&] { heard += "black ", screen->FadeIn([&] { heard += "again"; }); });
  });
  Frames(2, 0.125);
  EXPECT_EQ(heard, "clear ");
  Frames(8, 0.125);
  EXPECT_EQ(heard, "clear black ");
  Frames();
  EXPECT_EQ(heard, "clear black again");
  EXPECT_TRUE(screen->IsFadeIn());
}

}  // namespace
