#include "ui/panels/PopPanelManager.h"

#include "content/Assets.h"
#include "engine/script/Scripts.h"
#include "ui/panels/FullScreenManager.h"

namespace {

using PopPanelManagerTest = AssetsTest;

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

TEST_F(PopPanelManagerTest, WhoHasMetThreeWindowsIsOfferedNothingMore) {
  Ref<PopPanelManager> queue = PopPanelManager::Instance();
  Override("GiftOnSaleManager.CheckPopSpecialOfferGift", "function() offersAsked = offersAsked + 1 return true end");
  for (int windows : {2, 3}) {
    RunScript("offersAsked = 0", "test");
    queue->Reset();
    for (int window = 0; window < windows; ++window) queue->CountWindow();
    queue->AddEnterConstructShowPanels();
    queue->ShowNextPanel();
    EXPECT_EQ(ScriptGlobal<int>("offersAsked"), windows < 3 ? 1 : 0);
  }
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
