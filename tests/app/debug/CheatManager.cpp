#include "app/debug/CheatManager.h"

#include "app/debug/CheatControls.h"
#include "engine/Engine.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"

namespace {

struct CheatTools : EngineTest {
  Ref<CheatManager> cheats;
  std::string heard;
  void SetUp() override {
    EngineTest::SetUp();
    cheats = CheatManager::Instance();
  }

  void Press(Ref<CheatTask> task, int at) { static_cast<CheatButton&>(*task->CheatObjList[at]).Press(); }
};

TEST_F(CheatTools, CheatTitlesContainCategoryAndRow) {
  Ref<CheatTask> gift = cheats->AddMainTask("Misc/每日签到");
  EXPECT_EQ(cheats->AddMainTask("Misc/每日签到"), gift);
  EXPECT_EQ(cheats->AddMainTask("Misc/每日签到/more"), gift);
  cheats->AddMainTask("Alone");
  Ref<CheatWindow> window = cheats->GetWindow("Main");
  EXPECT_EQ(window->GetCategory(), (std::vector<std::string>{"Misc", "None"}));
  EXPECT_EQ(window->GetCategoryContent("None")->Keys(), std::vector<std::string>{"Alone"});
  EXPECT_EQ(window->GetCategoryContent("Other"), nullptr);
}

TEST_F(CheatTools, ApplyButtonPassesControlValueAndCanClosePanel) {
  Ref<CheatTask> task = cheats->AddTask("Own", "Row");
  task->AppendInput([] { return "5"; }, [&](std::string text) { heard += text + " "; })
      ->AppendSlider(0, 9, [] { return 2.9f; }, [&](int value) { heard += std::to_string(value) + " "; }, true);
  ASSERT_EQ(task->CheatObjList.size(), 4u);

  Ref<SceneObject> panel = SceneObject::Make("Panel"), field = SceneObject::Make("Input", panel);
  field->Add<TextInput>();
  Ref<SceneObject> slider = SceneObject::Make("Row", panel);
  SceneObject::Make("Slider", slider)->Add<Slider>();
  cheats->_windowPanelDict["Own"] = panel;
  task->CheatObjList[0]->SetControl(field);
  task->CheatObjList[2]->SetControl(slider);
  field->Get<TextInput>()->SetText("7");
  Press(task, 1);
  EXPECT_TRUE(panel);
  Press(task, 3);
  EXPECT_EQ(heard, "7 2 ");
  EXPECT_FALSE(panel);
  task->RefreshControl();
}

TEST_F(CheatTools, DropDownShowsCurrentValueAndReportsOnlyChanges) {
  Ref<CheatTask> task = cheats->AddTask("Own", "Choice");
  std::string now = "2";
  task->AppendDropDown([] { return std::vector<std::string>{"1", "2", "3"}; }, [&] { return now; },
                       [&](int at) { heard += std::to_string(at) + " "; });
  Ref<SceneObject> row = SceneObject::Make("DropDown");
  row->SetActive(false);
  Ref<DropDown> list = row->Add<DropDown>();
  task->CheatObjList[0]->SetControl(row);
  EXPECT_EQ(list->Value(), 1);
  list->SetValue(1);
  list->SetValue(2);
  EXPECT_EQ(heard, "2 ");
  now = "none of them";
  task->RefreshControl();
  EXPECT_EQ(list->Value(), 0);
  EXPECT_EQ(heard, "2 ");
}

}  // namespace
