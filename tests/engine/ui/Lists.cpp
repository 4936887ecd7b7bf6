#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/files/text/Json.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/EndlessList.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Witness.h"

namespace {

struct ListsTest : EngineTest {
  Ref<SceneObject> root;
  void SetUp() override {
    EngineTest::SetUp();
    Display::SetSize(1920, 1080);
    SceneObject::Make("Events")->Add<EventSystem>();
    root = SceneObject::Make("Canvas");
    root->Add<Canvas>()->SetCamera(SceneObject::Make("Camera")->Add<Camera>());
    root->Add<CanvasScaler>();
    root->Add<PointerCaster>();
  }
  Ref<SceneObject> Read(const char* text) {
    LinkResolver links;
    links.problem = [](const std::string& problem) { ADD_FAILURE() << problem; };
    return Template::Read(Json::Parse(text), "List.prefab", links)->Copy(root);
  }
  void Click(Vector2 fromCentre) {
    for (auto kind : {RawPointer::Kind::Press, RawPointer::Kind::Release}) {
      Pointers::Feed({.kind = kind, .position = fromCentre + Vector2(960, 540)});
      Frames(1);
    }
  }
};

constexpr const char* Months = R"({
  "name": "Months", "components": [
    { "type": "Rectangle", "fields": { "sizeDelta": [200, 300] } },
    { "type": "ScrollView", "fields": { "content": "#content" } },
    { "type": "EndlessList", "fields": { "cell": "#cell", "total": -1 } } ],
  "children": [ { "id": "content", "name": "Content", "components": [
      { "type": "Rectangle", "fields": { "anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1], "sizeDelta": [0, 0] } } ],
    "children": [ { "id": "cell", "name": "Cell", "components": [
      { "type": "Rectangle", "fields": { "sizeDelta": [200, 100] } }, { "type": "EntryWitness" } ] } ] } ] })";

std::string Shown(const Ref<EndlessList>& list) {
  std::vector<std::pair<float, int>> cells;
  for (auto& cell : list->Object()->FindAllInTree<EntryWitness>())
    cells.emplace_back(-cell->Object()->Get<Rectangle>()->AnchoredPosition().y, cell->entry);
  std::sort(cells.begin(), cells.end());
  std::string text;
  for (auto [place, entry] : cells) text += std::to_string(entry) + "@" + std::to_string(std::lround(place)) + " ";
  return text;
}

TEST_F(ListsTest, EndlessListReportsOnlyNewlyVisibleCells) {
  Ref<EndlessList> list = Read(Months)->Get<EndlessList>();
  EXPECT_EQ(Shown(list), "0@0 1@100 2@200 ");
  EntryWitness::told = 0;
  list->ScrollTo(-2, 1000000);
  EXPECT_EQ(Shown(list), "-2@-200 -1@-100 0@0 ");
  EXPECT_EQ(EntryWitness::told, 2);
  EXPECT_EQ(list->FirstShown(), -2);
  EXPECT_EQ(list->EndOfShown(), 1);
  list->ScrollTo(3, 600);
  Frames(25);
  EXPECT_EQ(list->FirstShown(), 0) << "the list jumped instead of scrolling";
  Frames(60);
  EXPECT_EQ(Shown(list), "3@300 4@400 5@500 ");
  EXPECT_EQ(list->Object()->FindAllInTree<EntryWitness>(In::WholeTree).size(), 5u)
      << "the list does not reuse its cells";

  list->SetTotalCount(4);
  Frames(120);
  EXPECT_EQ(Shown(list), "1@100 2@200 3@300 ") << "the list did not return to its end";
  list->SetTotalCount(0);
  EXPECT_EQ(Shown(list), "");
}

TEST_F(ListsTest, AGroupKeepsOneToggleOn) {
  Ref<SceneObject> group = SceneObject::Make("Group", root);
  Ref<ToggleGroup> rule = group->Add<ToggleGroup>();
  std::string heard;
  Ref<Toggle> toggles[2];
  for (int i : {0, 1}) {
    toggles[i] = SceneObject::Make("Toggle", group)->Add<Toggle>();
    toggles[i]->SetGroup(rule);
    toggles[i]->Changed.Add([&heard, i](bool on) { heard += std::to_string(i) + (on ? "+" : "-"); });
  }
  toggles[0]->SetOn(true);
  toggles[1]->SetOn(true);
  toggles[1]->SetOn(false);
  EXPECT_TRUE(toggles[1]->On());
  EXPECT_EQ(heard, "0+0-1+");
}

constexpr const char* Choice = R"({
  "name": "Choice", "components": [
    { "type": "Rectangle", "fields": { "sizeDelta": [200, 50] } }, { "type": "Image" },
    { "type": "DropDown", "fields": { "list": "#list", "entry": "#entry", "entries": ["one", "two", "three"] } } ],
  "children": [ { "id": "list", "name": "List", "components": [
      { "type": "Rectangle", "fields": { "anchoredPosition": [0, -100], "sizeDelta": [200, 150] } }, { "type": "ColumnLayout" } ],
    "children": [ { "id": "entry", "name": "Entry", "components": [
      { "type": "Rectangle", "fields": { "sizeDelta": [200, 50] } }, { "type": "Image" }, { "type": "Button" },
      { "type": "TextGraphic" } ] } ] } ] })";

TEST_F(ListsTest, ADropDownOpensChoosesAndCloses) {
  Ref<DropDown> choice = Read(Choice)->Get<DropDown>();
  int heard = -1;
  choice->Changed.Add([&](int value) { heard = value; });
  Click({});
  ASSERT_TRUE(choice->Open());
  Click({0, -100});
  EXPECT_FALSE(choice->Open());
  EXPECT_EQ(heard, 1);
  Click({});
  Click({500, 300});
  EXPECT_FALSE(choice->Open()) << "a tap outside did not close the drop-down list";
  EXPECT_EQ(choice->Value(), 1);

  choice->Object()->Get<Rectangle>()->SetAnchoredPosition({0, -400});
  Click({0, -400});
  Frames(30);  // a pause, so that the next click doesn't count as a double tap
  Click({0, -350});
  EXPECT_EQ(heard, 2) << "a drop-down list above its button cannot be tapped";
}

}  // namespace
