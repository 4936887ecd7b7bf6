#include "ui/panels/PopPanelManager.h"

#include "content/Assets.h"
#include "engine/core/objects/Scenes.h"
#include "engine/script/Scripts.h"
#include "ui/panels/FullScreenManager.h"

namespace {

class PopPanelManagerTest : public AssetsTest {
 protected:
  void SetUp() override {
    AssetsTest::SetUp();
    Override("AttentionGate.CurrentHolder", "function() return AttentionGate.Holder[holder or 'Nobody'] end");
  }
  static void SetGateHolder(const char* holder) { RunScript(Format("holder = '{0}'", holder), "test"); }
};

TEST_F(PopPanelManagerTest, QuestPanelOpensOnlyIfNoOtherPanelOpened) {
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  Override("QuestManager.CheckAutoOpenQuestPanel", "function() questsAsked = questsAsked + 1 return true end");
  for (bool anotherOpens : {false, true}) {
    RunScript("questsAsked = 0", "test");
    queue->AddShowPanelFunc([&] { return anotherOpens; });
    queue->AddEnterConstructShowPanels();
    queue->AddEnterConstructShowPanels();
    queue->ShowNextPanel();
    Frames(3);
    EXPECT_EQ(ScriptGlobal<int>("questsAsked"), anotherOpens ? 0 : 1);
  }
}

TEST_F(PopPanelManagerTest, NextPanelOpensImmediatelyAndCallbackRunsLast) {
  Write("build.json", R"({ "version": "1.0.0", "scenes": ["ConstructGame"] })");
  Write("Resources/Scenes/ConstructGame.scene", R"({ "objects": [] })");
  Install();
  FramesUntil(Scenes::LoadAsync("ConstructGame"));
  Override("PopPanelManager.AddEnterConstructShowPanels", "function() end");
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  int shown = 0;
  bool speaks = false;
  SetGateHolder("Lock");
  queue->StartHomePopUps([&] { speaks = true; });
  for (int check = 0; check < 2; ++check) queue->AddShowPanelFunc([&] { return SetGateHolder("Panel"), ++shown > 0; });
  for (int due : {1, 2}) {
    Frames(8, 0.25);
    EXPECT_EQ(shown, due - 1);
    queue->ShowNextPanel();
    SetGateHolder("Nobody");
    Frames(1);
    EXPECT_EQ(shown, due);
  }
  EXPECT_FALSE(speaks);
  SetGateHolder("Nobody");
  Frames(1);
  EXPECT_TRUE(speaks);
}

TEST_F(PopPanelManagerTest, NoPopUpOpensDuringSceneChange) {
  bool isShown = false;
  SetGateHolder("Scene");
  PopPanelManager::Instance()->ShowBeforeOthers([&] { return isShown = true; });
  for (const char* holder : {"Scene", "Nobody", "Scene", "Nobody"}) {
    SetGateHolder(holder);
    Frames(1);
    EXPECT_FALSE(isShown);
  }
  Frames(1);
  EXPECT_TRUE(isShown);
}

TEST_F(PopPanelManagerTest, HomePopUpsOpenOneAfterAnother) {
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  RunScript("shown = ''", "test");
  for (auto [name, check] : {std::pair{"purchase", "Tessel.Vesmer.PayHelper.CheckUnfinishPurchase"},
                             {"letter", "UpdateVersionRewardHelper.CheckShowUpdateVerisonPanel"},
                             {"lives", "Tessel.Construct.UserInfoManager.CheckShowLifePanel"},
                             {"gift", "DailyRewardManager.CheckAndShowDailyReward"},
                             {"pack", "PackPushManager.CheckAndShowPack"},
                             {"offer", "GiftOnSaleManager.CheckPopSpecialOfferGift"},
                             {"quests", "QuestManager.CheckAutoOpenQuestPanel"}})
    Override(check, Format("function() shown = shown .. '{0} ' return true end", name));
  queue->AddEnterConstructShowPanels();
  queue->ShowNextPanel();
  Frames(1);
  EXPECT_EQ(ScriptGlobal<std::string>("shown"), "purchase ");
  Frames(8);
  EXPECT_EQ(ScriptGlobal<std::string>("shown"), "purchase letter lives gift pack offer ");
}

using FullScreenManagerTest = EngineTest;

TEST_F(FullScreenManagerTest, FadeCanReverseMidwayAndKeepsNextCallback) {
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
