#include "engine/core/types/Call.h"

#include "engine/Engine.h"
#include "engine/core/Panel.h"

using trial::Panel;

namespace {

class CallTest : public EngineTest {
 protected:
  void SetUp() override {
    EngineTest::SetUp();
    panel = SceneObject::Make("panel")->Add<Panel>();
    Panel::Picked.clear();
  }
  Ref<Panel> panel;
};

TEST_F(CallTest, CallPassesOneValueOfMatchingType) {
  struct {
    const char* operation;
    CallValue value;
    const char* heard;
  } cases[] = {
      {"Pick", 7, "7"},
      {"Pick", trial::Mood::Merry, "4"},
      {"Pick", 2.0f, "2"},
      {"Pick", 2.5f, nullptr},
      {"Pick", "7", nullptr},
      {"Pick", {}, nullptr},
      {"Say", "word", "word"},
      {"PickMood", trial::Mood::Merry, "merry"},
      {"PickFloat", 0.5f, "5"},
      {"PickFloat", 3, "30"},
      {"PickPanel", panel, "untitled"},
      {"PickPanel", panel->Object(), nullptr},
      {"PickPanel", Ref<Panel>(), "nobody"},
      {"Nothing", 1, nullptr},
  };
  for (auto& [operation, value, heard] : cases) {
    Panel::Picked.clear();
    Call(panel, operation, value);
    EXPECT_EQ(Panel::Picked, heard ? std::vector<std::string>{heard} : std::vector<std::string>()) << operation;
    EXPECT_EQ(TakeLogged("has no operation"), !heard) << operation;
  }
  Panel::Picked = {"a", "b"};
  Call(panel, "Clear");
  EXPECT_TRUE(Panel::Picked.empty()) << "the result was stored";
}

TEST_F(CallTest, CallReachesAllComponentsWithTheOperation) {
  auto object = panel->Object();
  object->Add<Panel>();
  SceneObject::Make("below", object)->Add<Panel>();
  Panel::Picked.clear();
  Call(object, "Pick", 1);
  EXPECT_EQ(Panel::Picked.size(), 2u);
  object->Destroy();
  Call(object, "Pick", 1);
  EXPECT_EQ(Panel::Picked.size(), 2u);
}

TEST_F(CallTest, CallListRunsAuthoredAndAddedCalls) {
  CallList<int> list;
  list.Calls = {{panel->Object(), "Pick", {}}, {panel->Object(), "Pick", 5}};
  Callback<void(int)> twice{panel.Get(), &Panel::Pick};
  list.Add(twice);
  list.Add(twice);
  list.Raise(1);
  EXPECT_EQ(Panel::Picked, (std::vector<std::string>{"1", "5", "1", "1"}));
  list.Remove(twice);
  list.Add([&list](int) { list.RemoveAddedListeners(); });
  list.Add([](int) { Panel::Picked.push_back("removed"); });
  Panel::Picked.clear();
  list.Raise(2);
  list.Raise(3);
  EXPECT_EQ(Panel::Picked, (std::vector<std::string>{"2", "5", "3", "5"}));
}

}  // namespace
