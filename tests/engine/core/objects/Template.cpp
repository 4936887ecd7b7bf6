/*
 * Templates are read from JSON text, compared with the expected field values, and copied into live
 * objects. The link resolver takes the place of the rest of the engine: it finds assets in
 * `files`, knows one layer, and collects problems as text. Read() stores each result under its
 * path, where links from other templates find it. Several tests check the copy as well as the
 * template, because the panels of a template do not wake until they are copied.
 */
#include "engine/core/objects/Template.h"

#include "engine/Engine.h"
#include "engine/core/Panel.h"
#include "engine/files/text/Json.h"
#include "engine/ui/Rectangle.h"

using trial::Panel;
using trial::PanelStyle;

namespace {

class TemplateTest : public EngineTest {
 protected:
  void SetUp() override {
    EngineTest::SetUp();
    links.asset = [this](const TypeInfo&, const std::string& path) { return files.Get(path); };
    links.layer = [](std::string_view name) { return name == "UI" ? 5 : -1; };
    links.problem = [this](const std::string& text) { problems.push_back(text); };
    Panel::Picked.clear();
  }
  Asset<SceneObject> Read(const std::string& text, const std::string& file = "Panel.prefab") {
    auto read = Template::Read(Json::Parse(text), file, links);
    // The key is the file name up to the first dot, so "UI/Dot.prefab" is found by the link
    // "UI/Dot".
    files.Set(file.substr(0, file.find('.')), read.Held());
    return read;
  }

  LinkResolver links;
  Table<std::string, std::shared_ptr<Tracked>> files;
  std::vector<std::string> problems;
};

// The text mixes many notations: objects by field name and by position, links to ids that appear
// later, a partial colour and a comment. It must agree with the values in ExpectWhole(), so change
// both together.
constexpr const char* WholePanel = R"({
  "name": "Panel", "layer": "UI", "position": [0, 8], "angles": [0, 0, 90], "scale": [2, 2, 2],  // a comment
  "components": [ { "type": "trial.Panel", "fields": {
    "Wide": true, "Small": 200, "Large": 5000000000, "Exact": 0.1, "Title": "عنوان", "Now": "Merry",
    "Offset": [1, 2, 3], "Tint": { "g": 0.5 },
    "Prizes": [ { "Name": "gold", "Place": [3, 4] }, ["silver", 20] ],
    "Pair": [1, 2], "Shelf": { "keys": [7, 3], "values": [ ["cup"], ["bowl", 2] ] },
    "Ranks": { "keys": ["#text", "#panel"], "values": [1, 2] },
    "Limit": 9, "Other": "#text", "Target": "#text", "Spot": "#text", "Dot": "UI/Dot", "Style": "UI/Style",
    "Shine": { "type": "trial.Sparkle", "fields": { "Strength": 3, "Tint": [0, 0, 1] } },
    "OnPick": [ { "Target": "#text", "Operation": "Pick" }, ["#text", "Panel.Say", "hello"] ],
    "secret": 11, "_flags": [1, 0] } } ],
  "id": "panel",
  "children": [ { "id": "text", "name": "Text", "active": false, "components": [ { "type": "trial.Panel", "enabled": false } ] },
                { "template": "UI/Dot", "name": "Mine", "position": [1, 1, 1],
                  "components": [ { "type": "trial.Panel", "fields": { "Title": "mine" } } ] } ] })";

// This runs on the template and on its copy, so it may check only what both must share.
void ExpectWhole(SceneObject& root) {
  Panel& panel = *root.Get<Panel>();
  auto text = root.Child("Text");
  EXPECT_TRUE(panel.Wide && panel.Small == 200 && panel.Large == 5000000000 && panel.Exact == 0.1);
  EXPECT_EQ(panel.Title, "عنوان");
  EXPECT_EQ(panel.Now, trial::Mood::Merry);
  EXPECT_EQ(panel.Offset, Vector3(1, 2, 3));
  EXPECT_EQ(panel.Tint, (Colour{1, 0.5f, 1, 1})) << "a field that is not in the template was changed";
  // The first prize names no second field and keeps its default of 1; the second is filled by
  // position and keeps the default place.
  EXPECT_EQ(panel.Prizes, (std::vector<trial::Prize>{{"gold", 1, {3, 4}}, {"silver", 20, {}}}));
  EXPECT_EQ(panel.Pair[1], 2);
  EXPECT_EQ(panel.Shelf.Keys(), (std::vector<int>{7, 3}));
  EXPECT_EQ(panel.Shelf.Find(3)->Name, "bowl");
  EXPECT_EQ(panel.Ranks.Get(text->Get<Panel>()), 1);
  EXPECT_EQ(panel.Ranks.Get(root.Get<Panel>()), 2);
  EXPECT_EQ(panel.Limit, 9);
  // One id serves three types: "#text" becomes the component, the object or its transform,
  // whichever the field can hold.
  EXPECT_TRUE(panel.Other == text->Get<Panel>() && panel.Target == text && panel.Spot == text->GetTransform());
  EXPECT_EQ(panel.Dot->Name(), "Dot");
  EXPECT_EQ(panel.Style->Width, 30);
  EXPECT_EQ(dynamic_cast<trial::Sparkle&>(*panel.Shine).Tint, (Colour{0, 0, 1, 1}));
  EXPECT_EQ(panel.Shine->Strength, 3);
  EXPECT_EQ(panel.Secret(), 11);
  EXPECT_EQ(panel.Flags, (std::vector<bool>{true, false}));
  EXPECT_EQ(panel.Loads(), 1);
  // Text has no layer of its own in the file and takes 5 from its parent.
  EXPECT_TRUE(root.Layer() == 5 && text->Layer() == 5 && !text->Active() && !text->Get<Panel>()->Enabled());
  EXPECT_EQ(root.Child("Mine")->Get<Panel>()->Title, "mine");
  EXPECT_EQ(root.Child("Mine")->GetTransform()->LocalPosition(), Vector3(1, 1, 1));
  EXPECT_EQ(root.GetTransform()->LocalScale(), Vector3(2, 2, 2));
  Panel::Picked.clear();
  panel.OnPick.Raise(4);
  // The first operation passes on the raised 4, the second its stored "hello".
  EXPECT_EQ(Panel::Picked, (std::vector<std::string>{"4", "hello"}));
}

TEST_F(TemplateTest, TemplateFillsAndCopiesFieldsOfAllTypes) {
  auto dot = Read(R"({ "name": "Dot", "components": [ { "type": "trial.Panel", "fields": { "Title": "dot" } } ] })",
                  "UI/Dot.prefab");
  auto style = Template::ReadAsset(
      Json::Parse(R"({ "type": "trial.PanelStyle", "fields": { "Width": 30, "Steps": [1, 2], "Frame": "UI/Dot" } })"),
      "UI/Style.asset", links);
  files.Set("UI/Style", style.Held());
  auto panel = Read(WholePanel);
  EXPECT_EQ(problems, std::vector<std::string>());
  ExpectWhole(*panel);
  EXPECT_FALSE(FindActiveObject("Panel") || FindFirstExact<Panel>()) << "a search found the template itself";

  // This state is set by code, not by the file, and must not reach the copy. The added listener
  // would show as a third entry in Picked when ExpectWhole() raises OnPick.
  panel->Get<Panel>()->See(3);
  panel->Get<Panel>()->Listener = [] {};
  panel->Get<Panel>()->OnPick.Add([](int) { Panel::Picked.push_back("listener"); });
  Panel::Picked.clear();
  auto copy = panel->Copy();
  // The panel on Text is disabled and its object inactive, so only two panels wake, each with its
  // title already set.
  EXPECT_EQ(Panel::Picked, (std::vector<std::string>{"عنوان", "mine"}))
      << "a field was not set when the component woke up";
  // With the template and all files released, the copy must itself keep alive what Dot and Style
  // refer to.
  panel = nullptr, dot = nullptr, style = nullptr, files.Clear();
  EXPECT_EQ(copy->Name(), "Panel(Clone)");
  ExpectWhole(*copy);
  EXPECT_TRUE(copy->Get<Panel>()->Seen() == 0 && !copy->Get<Panel>()->Listener)
      << "the copy has the state of the original";
}

TEST_F(TemplateTest, TemplateChangesAppearOnlyInLaterCopies) {
  auto panel = Read(R"({ "name": "P", "components": [ { "type": "trial.Panel", "fields": {
    "Shine": { "Strength": 2 } } } ], "children": [ { "name": "A" }, { "name": "B" } ] })");
  auto first = panel->Copy();
  panel->Get<Panel>()->Title = "new";
  panel->Get<Panel>()->Flags = {false, true};
  // Shine is an object of its own, so the first copy must hold its own instance to keep the 2.
  panel->Get<Panel>()->Shine->Strength = 5;
  panel->Child("A")->Destroy();
  SceneObject::Make("C", panel)->Add<Panel>();
  auto second = panel->Copy();
  EXPECT_TRUE(first->Get<Panel>()->Title == "untitled" && first->Get<Panel>()->Shine->Strength == 2 &&
              first->Child("A"));
  EXPECT_TRUE(second->Get<Panel>()->Title == "new" && second->Get<Panel>()->Shine->Strength == 5);
  EXPECT_EQ(second->Get<Panel>()->Flags, (std::vector<bool>{false, true}));
  EXPECT_TRUE(!second->Child("A") && second->Child("B") && second->Child("C")->Get<Panel>());
  // The entries come from the first copy, the second copy and the C inside it; adding a panel to
  // the template itself adds none.
  EXPECT_EQ(Panel::Picked, (std::vector<std::string>{"untitled", "new", "untitled"}));
  panel->Destroy();
  EXPECT_FALSE(panel);
  Frames();
  EXPECT_TRUE(second);
}

TEST_F(TemplateTest, EachTemplateErrorIsReportedAndRestLoads) {
  // `problem` is a part of the expected message, and an empty one accepts any text. The column in
  // the first case is that of the value: 68 characters come before the field and its name, colon
  // and space take 9, so "x" starts at 78.
  struct {
    const char *fields, *problem;
  } cases[] = {
      {R"("Titel": "x")", "line 1, column 78: trial.Panel has no field Titel"},
      {R"("Small": 256)", "too large"},
      {R"("Now": "Angry")", "Mood has no member Angry"},
      {R"("Shelf": { "keys": [1, 2], "values": [["a"]] })", "there are 2 keys and 1 values"},
      {R"("Shelf": { "keys": [1, 1], "values": [["a"], ["b"]] })", "has this key already"},
      {R"("Prizes": [ { "Nam": "x" } ])", "trial.Prize has no field Nam"},
      {R"("Other": "#nobody")", "there is no object #nobody"},
      {R"("Other": "#bare")", "there is no trial.Panel at #bare"},
      {R"("Dot": "UI/Lost")", "there is no SceneObject at UI/Lost"},
      {R"("Style": "UI/Lost")", "there is no trial.PanelStyle at UI/Lost"},
      {R"("Shine": { "type": "trial.Prize" })", "there is no trial.Effect called trial.Prize"},
      {R"("Wide": 3)", ""},
  };
  for (auto [fields, problem] : cases) {
    problems.clear();
    // Title comes after the faulty field, so its value shows that reading went on. The child
    // "bare" has no panel and serves the "#bare" case.
    auto panel = Read(std::string(R"({ "name": "P", "components": [ { "type": "trial.Panel", "fields": { )") + fields +
                      R"(, "Title": "rest" } } ], "children": [ { "id": "bare" } ] })");
    ASSERT_EQ(problems.size(), 1u) << fields;
    EXPECT_TRUE(problems[0].starts_with("Panel.prefab, line 1, column ")) << problems[0];
    EXPECT_TRUE(problems[0].find(problem) != std::string::npos) << problems[0];
    EXPECT_EQ(panel->Get<Panel>()->Title, "rest") << fields;
  }

  problems.clear();
  auto panel = Read(R"({ "nmae": "P", "layer": "Sky", "components": [ { "type": "Nothing" }, { "type": "trial.Prize" },
    { "type": "trial.Panel" } ], "children": [ 5, { "id": "x" }, { "id": "x" }, { "template": "Lost", "name": "L" }, { "layer": 32 } ] })");
  // One problem each for nmae, Sky, Nothing, trial.Prize, the child 5, the second x, Lost and
  // layer 32.
  EXPECT_EQ(problems.size(), 8u) << testing::PrintToString(problems);
  EXPECT_TRUE(panel->Get<Panel>() && panel->Child("L"));
}

TEST_F(TemplateTest, TemplatesCanReferToEachOther) {
  std::function<void(const std::string&, const std::string&)> file = [&](const std::string& name,
                                                                         const std::string& other) {
    Read(R"({ "name": ")" + name + R"(", "components": [ { "type": "trial.Panel", "fields": { "Dot": ")" + other +
             R"(" } } ] })",
         name + ".prefab");
  };
  // A file is read when it is first asked for, and Read() stores it only after Template::Read()
  // returns. If the link in Dot were followed earlier, Left and Right would keep asking for each
  // other without end.
  links.asset = [&](const TypeInfo&, const std::string& path) {
    if (!files.Has(path)) file(path, path == "Left" ? "Right" : "Left");
    return files.Get(path);
  };
  file("Left", "Right");
  EXPECT_TRUE(problems.empty());
  auto left = std::dynamic_pointer_cast<SceneObject>(files.Get("Left"));
  EXPECT_EQ(left->Get<Panel>()->Dot->Name(), "Right");
  EXPECT_EQ(left->Get<Panel>()->Dot->Get<Panel>()->Dot, left.get());
}

TEST_F(TemplateTest, NestedTemplateChildrenCanBeChangedAndReferenced) {
  Read(R"({ "name": "Key", "rect": [30, 10], "children": [ { "name": "Face", "children": [
            { "name": "Text", "trial.Panel": { "Title": "any", "Small": 9 } } ] } ] })",
       "UI/Key.prefab");
  // The names in "children" are looked up in the nested template: Face and Face/Text change what
  // is there, while Badge is new, which makes two direct children.
  auto root = Read(R"({ "trial.Panel": { "Other": "#ok/Face/Text", "Tint": "#ff000033", "enabled": false },
    "children": [ { "id": "ok", "template": "UI/Key", "rect": ["top-right", -5, -6, 70, 20], "Rectangle": { "pivot": [0, 0] },
                    "children": [ { "name": "Face/Text", "trial.Panel": { "Title": "ok" } },
                                  { "name": "Face", "rect": ["fill", 1, 2, 3, 4] }, { "name": "Badge" } ] } ] })")
                  ->Copy();
  EXPECT_EQ(problems, std::vector<std::string>());
  Ref<Panel> panel = root->Get<Panel>();
  EXPECT_FALSE(panel->Enabled());
  // The last two digits are the opacity: hexadecimal 33 is 51 of 255, so 0.2.
  EXPECT_EQ(panel->Tint, (Colour{1, 0, 0, 0.2f}));
  EXPECT_EQ(panel->Other->Object(), root->Child("Key/Face/Text"));
  EXPECT_EQ(panel->Other->Title, "ok");
  EXPECT_EQ(panel->Other->Small, 9);
  EXPECT_EQ(root->Child(0)->ChildCount(), 2);
  Ref<Rectangle> key = root->Child(0)->Get<Rectangle>(), face = root->Child("Key/Face")->Get<Rectangle>();
  EXPECT_EQ(key->AnchorMin(), Vector2(1, 1));
  // The pivot (0, 0) puts the lower corner at (-5, -6), and the size is added: -5 + 70 = 65 and -6
  // + 20 = 14.
  EXPECT_EQ(key->OffsetMax(), Vector2(65, 14));
  // The four numbers are left, top, right and bottom; right and top count inwards and so turn
  // negative in OffsetMax().
  EXPECT_EQ(face->OffsetMin(), Vector2(1, 4));
  EXPECT_EQ(face->OffsetMax(), Vector2(-3, -2));
}

TEST_F(TemplateTest, ErrorsInShortTemplateSyntaxAreReported) {
  for (auto [text, told] : {std::pair{R"({ "rect": ["tip", 1, 2] })", "no rectangle is called tip"},
                            {R"({ "rect": [1, 2, 3] })", "not the numbers"},
                            {R"({ "Pannel": {} })", "no component Pannel"},
                            {R"({ "trial.Panel": { "Tint": "#12" } })", "#rrggbb"},
                            {R"({ "id": "a", "trial.Panel": { "OnPick": [["#a", "Pcik"]] } })", "an operation Pcik"}}) {
    problems.clear();
    Read(text);
    // ASSERT_EQ ends the test on a wrong count, since problems[0] does not exist in an empty list.
    ASSERT_EQ(problems.size(), 1u) << text;
    EXPECT_NE(problems[0].find(told), std::string::npos) << problems[0];
  }
}

}  // namespace
