/*
 * Each test works on a small package of scene files in a folder of its own, to which SetUp()
 * points the paths and from which TearDown() returns. Scene changes are asked for first and
 * carried out in a later frame, so the tests call Frames() or FramesUntil() before they look at
 * the result.
 */
#include "engine/core/objects/Scenes.h"

#include <filesystem>
#include <fstream>

#include "engine/core/Panel.h"
#include "engine/core/WitnessTest.h"
#include "engine/files/Paths.h"
#include "engine/files/assets/Resources.h"

using trial::Panel;
using trial::Witness;

namespace {

class ScenesTest : public WitnessTest {
 protected:
  void SetUp() override {
    WitnessTest::SetUp();
    // The usual folder is kept before Set() replaces it, as TearDown() needs it to restore the
    // paths.
    data = Paths::PackageFolder();
    Write("scenes.txt", "Home\nLevel\n");
    Write("resources/Scenes/Home.scene", SceneJson("h(i)"));
    Write("resources/Scenes/Level.scene", SceneJson("l"));
    Paths::Set("", folder + "/package");
    Resources::Start();
  }
  void TearDown() override {
    WitnessTest::TearDown();
    Paths::Set("", data);
    Resources::Start();
  }
  void Write(const std::string& file, const std::string& text) {
    std::filesystem::path path = folder + "/package/" + file;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
  }
  /// Returns the file of a scene with these objects, each with a Witness. `tree` is written like the text for Tree().
  static std::string SceneJson(std::string_view tree) {
    // Each object stays open until its children are written. For "h(i)", the bracket after i
    // closes i and the list, and the return line closes h.
    std::string text = R"({ "objects": [)";
    for (char c : tree) {
      if (c == '(')
        text += R"(, "children": [)";
      else if (c == ')')
        text += "} ]";
      else
        text += std::string(R"({ "name": ")") + c + R"(", "components": [ { "type": "trial.Witness" } ])";
    }
    return text + "} ] }";
  }
  std::string data;
};

TEST_F(ScenesTest, SceneChangesAtNextFrame) {
  Scenes::Load(0);
  EXPECT_EQ(TakeSteps(), "");
  Frames();
  EXPECT_EQ(Scenes::Active(), "Home");
  EXPECT_EQ(TakeSteps("wake on"), "h wake, i wake, h on, i on");

  OnStep("h end",
         [] { SceneObject::Make("x")->Add<Witness>(); });  // x is created while the old scene ends, so it must end, too
  Scenes::Load("Home");
  Scenes::Load("Level");
  EXPECT_TRUE(TakeLogged("Level is asked for before Home"));
  Frames();
  // Only the later of the two requests is carried out, so no second h wakes. x wakes in the middle
  // of the end steps, and l wakes only after x is gone.
  EXPECT_EQ(TakeSteps("wake on off end"), "h off, i off, h end, x wake, x on, i end, x off, x end, l wake, l on");
  EXPECT_EQ(Scenes::Active(), "Level");

  Scenes::Load("Lost");
  Frames();
  EXPECT_TRUE(TakeLogged("there is no scene Lost"));
  EXPECT_TRUE(FindActiveObject("l")) << "the old scene was lost after a failed change";
}

TEST_F(ScenesTest, SceneLoadsOverSeveralFrames) {
  Awaitable home = Scenes::LoadAsync("Home"), level = Scenes::LoadAsync("Level"), lost;
  TakeLogged("asked for before");
  OnStep("l wake", [&] { EXPECT_FALSE(level.Done()); });
  FramesUntil(level);
  EXPECT_TRUE(home.Done() && level.Done());
  // home counts as done although its scene was replaced by the later request and did not wake.
  EXPECT_EQ(TakeSteps("wake"), "l wake");
  lost = Scenes::LoadAsync("Lost");
  FramesUntil(lost);
  EXPECT_TRUE(lost.Done() && TakeLogged("there is no scene Lost"));
}

TEST_F(ScenesTest, ObjectsKeptAcrossScenesStayFirst) {
  Scenes::Load("Home");
  Frames();
  auto i = FindActiveObject("i");
  i->GetTransform()->SetLocalPosition({1, 2, 3});
  FindActiveObject("h")->GetTransform()->SetLocalPosition({1, 0, 0});
  i->KeepAcrossScenes();
  i->KeepAcrossScenes();
  auto below = SceneObject::Make("b", i);
  below->KeepAcrossScenes();
  // b is already below a kept object, so it stays there instead of becoming a root.
  EXPECT_EQ(below->Parent(), i);
  // i leaves h at (1, 0, 0) but keeps its place in the world: (1, 0, 0) + (1, 2, 3) = (2, 2, 3).
  EXPECT_EQ(i->GetTransform()->Position(), Vector3(2, 2, 3));
  TakeSteps();
  Scenes::Load("Home");
  Frames();
  EXPECT_EQ(TakeSteps("wake off end"), "h off, h end, h wake, i wake");
  EXPECT_EQ(FindActiveObject("i"), i);
  // These are the kept i and the new h and i; b has no witness.
  EXPECT_EQ(FindAllExact<Witness>().size(), 3u);
}

TEST_F(ScenesTest, SceneObjectsWakeAfterAllFieldsAreSet) {
  Write("resources/Scenes/Level.scene", R"({ "objects": [
    { "name": "top", "components": [ { "type": "trial.Panel", "fields": {
        "Title": "top", "Other": "#leaf", "Prizes": [["a", 1], ["b", 2]], "Shelf": { "keys": [1], "values": [["c"]] } } } ],
      "children": [ { "name": "middle", "children": [
        { "id": "leaf", "name": "leaf", "components": [ { "type": "trial.Panel", "fields": { "Title": "leaf", "Target": "#late" } } ] } ] } ] },
    { "id": "late", "name": "late" } ] })");
  Panel::Woken.clear();
  Scenes::Load("Level");
  Frames();
  Panel& top = *FindActiveObject("top")->Get<Panel>();
  // top wakes first and yet knows the title of leaf, which lies deeper in the file, so its links
  // must be set before the first wake.
  EXPECT_EQ(Panel::Woken, (std::vector<std::string>{"top: leaf, b, c", "leaf: late"}));
  EXPECT_EQ(top.Other->Object()->Path(), "top/middle/leaf");
}

}  // namespace
