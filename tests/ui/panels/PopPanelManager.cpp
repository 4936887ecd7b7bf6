#include "ui/panels/PopPanelManager.h"

#include "content/Assets.h"
#include "engine/script/Scripts.h"
#include "home/story/persons/TalkPopScreenChecker.h"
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

TEST_F(PopPanelManagerTest, WhoeverSpeaksIsHeardFirstButHoldsNothingUpOnceHeHasFinished) {
  for (bool finishes : {false, true}) {
    bool isShown = false;
    PopPanelManager::Instance()->AddShowPanelFunc([&] { return isShown = true; });
    Ref<SceneObject> speaker = SceneObject::Make("Speaker");
    speaker->Add<TalkPopScreenChecker>();
    PopPanelManager::Instance()->ShowNextPanel();
    Frames(4, 0.25);
    EXPECT_FALSE(isShown);
    if (finishes) speaker->DestroyNow();
    Frames(1, 0.25);
    EXPECT_EQ(isShown, finishes);
    Frames(4, 0.25);
    EXPECT_TRUE(isShown);
    if (!finishes) speaker->DestroyNow();
  }
}

TEST_F(PopPanelManagerTest, WhateverIsDueGreetsOneAfterAnother) {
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
  EXPECT_EQ(ScriptGlobal<std::string>("shown"), "purchase ");
  for (int handOver = 0; handOver < 6; ++handOver) queue->ShowNextPanel();
  EXPECT_EQ(ScriptGlobal<std::string>("shown"), "purchase letter lives gift pack offer ");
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
