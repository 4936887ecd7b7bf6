#include "puzzle/play/panels/SampleEvent.h"

#include "content/Assets.h"
#include "engine/script/Scripts.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"
#include "puzzle/play/panels/StartLevelComponentHost.h"

namespace {

class SampleEventTest : public AssetsTest {
 protected:
  void SetUp() override {
    AssetsTest::SetUp();
    RunScript("opened, missing = '', 'Broken'", "test");
    Override("Tessel.Lua.LuaManager.OpenLuaPanel",
             "function(name, data) if name ~= missing then "
             "opened, given = opened .. name .. ' ', data return SceneObject.Make(name):GetTransform() end end");
    Override("SuccessPanelManager.EndAction", "function() opened = opened .. 'home ' end");
    MarlowFramework::MarlowEventManager::instance()->AddListener(_listener);
  }
  void TearDown() override {
    MarlowFramework::MarlowEventManager::instance()->RemoveListener(_listener);
    AssetsTest::TearDown();
  }
  static std::string TakeOpenedPanels() {
    return RunScript("local all = opened opened = '' return all", "test").Get<std::string>();
  }

  void InstallWidgets() {
    for (std::string kind : {"SampleWidget", "SamplePendant", "LevelQuitTip"})
      Write("Resources/Prefabs/UI/" + kind + ".prefab", R"({ "name": "Widget", ")" + kind + R"(": {} })");
    Install();
  }

  std::function<void(ActEventDataBase&)> answer;
  Shared<SampleEventData> data = std::make_shared<SampleEventData>();

 private:
  Callback<void(const ActivityUniqueEvent&)> _listener = [this](const ActivityUniqueEvent& e) {
    if (e.ExtraData) answer(*e.ExtraData);
  };
};

TEST_F(SampleEventTest, ResultPanelsOpenInOrderAndSceneEndsOnce) {
  const auto tell = [](ActUniEventType what) {
    MarlowFramework::MarlowEventManager::instance()->Raise(ActivityUniqueEvent(what, ""));
  };
  Ref<SuccessPanelManager> panels = SuccessPanelManager::Instance();
  panels->RaisePreSuccess("Earlier", data);
  panels->RaiseAfterSuccess("Earlier", data);
  tell(ActUniEventType::LevelStart);
  panels->RaisePreSuccess("First", nullptr);
  panels->RaisePreSuccess("Empty", nullptr);
  panels->RaisePreSuccess("Broken", data);
  panels->RaisePreSuccess("Second", std::make_shared<LevelPanelData>());
  panels->RaisePreSuccess("First", data);
  panels->RaiseAfterSuccess("Last", data);
  tell(ActUniEventType::LevelSucc);

  auto before = SceneObject::Make("Before")->Add<SamplePreSuccess>();
  panels->OpenSuccessPanel();
  for (auto [name, taken] : {std::pair{"First ", data}, {"Second ", nullptr}}) {
    EXPECT_EQ(TakeOpenedPanels(), name);
    before->UiInitWithData(ScriptGlobal<ScriptTable>("given"));
    EXPECT_EQ(before->SuccData, taken);
    before->UiOnExitComplete();
  }
  EXPECT_EQ(TakeOpenedPanels(), "SuccessPanel ");
  panels->OpenAfterSuccessPanel();
  EXPECT_EQ(TakeOpenedPanels(), "Last ");
  SceneObject::Make("After")->Add<SampleAfterSuccess>()->UiOnExitComplete();
  EXPECT_EQ(TakeOpenedPanels(), "home ");
  EXPECT_TRUE(TakeLogged("Broken cannot be opened"));
}

TEST_F(SampleEventTest, PanelThatCannotOpenDoesNotBlockReturnHome) {
  Ref<SuccessPanelManager> panels = SuccessPanelManager::Instance();
  for (auto [missing, opened] : {std::pair{"Before", "SuccessPanel After home "},
                                 {"SuccessPanel", "Before After home "},
                                 {"After", "Before SuccessPanel home "}}) {
    ScriptGlobal<ScriptTable>("_G").Set("missing", std::string(missing));
    panels->RaisePreSuccess("Before", data);
    panels->RaiseAfterSuccess("After", data);
    panels->OpenSuccessPanel();
    if (missing != std::string("Before")) panels->OpenNextSuccessPanel();
    if (missing != std::string("SuccessPanel")) panels->OpenAfterSuccessPanel();
    if (missing != std::string("After")) panels->OpenNextAfterSuccessPanel();
    EXPECT_EQ(TakeOpenedPanels(), opened);
  }
}

TEST_F(SampleEventTest, TipsOfAbandonedLevelAreNotShownAgain) {
  Ref<LevelStartTipManager> tips = LevelStartTipManager::Instance();
  for (int level = 0; level < 2; ++level) {
    tips->ResetTips();
    tips->RaiseTip("One", data);
    tips->RaiseTip("Two", data);
    tips->OpenTipPanel();
    EXPECT_EQ(TakeOpenedPanels(), "One ");
  }
  auto tip = SceneObject::Make("Tip")->Add<SampleStartTip>();
  for (int closed = 0; closed < 3; ++closed) tip->UiOnExitComplete();
  EXPECT_EQ(TakeOpenedPanels(), "Two ");
}

TEST_F(SampleEventTest, PendantsSettleInOrderAndTheirRewardsAreSummed) {
  InstallWidgets();
  auto line = std::make_shared<BonusItemInfoData>(1, 10001, 2);
  answer = [&](ActEventDataBase& asked) {
    auto raise = dynamic_cast<ActEventDataPrepareStartLevelComponent&>(asked).RaiseAction;
    for (int order : {1, 3, 2}) {
      auto pendant = std::make_shared<StartLevelComponentData>();
      pendant->SoringOrder = order;
      pendant->LevelSuccBonus = {line};
      raise("SamplePendant", pendant);
    }
    for (const char* dropped : {"SampleWidget", "LevelQuitTip", "Missing"}) raise(dropped, nullptr);
  };
  auto host = SceneObject::Make("Host")->Add<StartLevelComponentHost>();
  host->NormalRoot = host->GetTransform();
  host->PendantRoot = SceneObject::Make("Pendants")->GetTransform();
  host->ComponentUsage = EStartLevelComponentUsage::LevelSucc;
  SampleWidget::notes.clear();

  host->InitComponents({}, "", "");
  host->OnComponentHostEnterStart();
  Frames(30);
  Shared<LevelSuccContinueAnimMsg> brought = host->OnLevelSuccContinue(nullptr);
  Frames(70);
  EXPECT_EQ(SampleWidget::notes, "in1 in2 in3 settle1 settle2 settle3 close1 close3 close2 out3 out2 out1 ");
  ASSERT_EQ(brought->RewardList.size(), 1u);
  EXPECT_EQ(brought->RewardList[0].Quantity, 6);
  EXPECT_EQ(line->Quantity, 2);
}

TEST_F(SampleEventTest, QuitTipKeepsQuitDialogOpen) {
  InstallWidgets();
  auto host = SceneObject::Make("Host")->Add<LevelQuitTipHost>();
  host->TipRoot = host->GetTransform();
  answer = [](ActEventDataBase&) {};
  EXPECT_TRUE(host->TryClose());
  EXPECT_FALSE(host->Object()->Active());

  answer = [](ActEventDataBase& asked) {
    dynamic_cast<ActEventDataLevelQuitTip&>(asked).RaiseAction("LevelQuitTip", std::make_shared<LevelQuitTipData>());
  };
  EXPECT_FALSE(host->TryClose());
  EXPECT_TRUE(host->Object()->FindInTree<LevelQuitTip>()->TipData);
}

}  // namespace
