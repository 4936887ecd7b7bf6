#include "engine/files/assets/Bundle.h"

#include "engine/core/objects/Scenes.h"
#include "engine/core/time/Workers.h"
#include "engine/draw/SpriteDrawing.h"
#include "engine/files/Scratch.h"
#include "engine/files/Zip.h"
#include "engine/files/assets/SceneFiles.h"
#include "engine/files/assets/TextAsset.h"

namespace {

struct BundleTest : ScratchEngine {
  ~BundleTest() override { Bundle::UnloadAllBundles(); }

  std::string Make(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
    ZipWriter writer(Folder + "/data/" + name);
    for (const auto& [path, text] : files)
      writer.Add(path, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    writer.Finish();
    return Folder + "/data/" + name;
  }
};

TEST_F(BundleTest, LoadedAssetsRemainAfterBundleIsReplaced) {
  std::string file = Make("garden", {{"Prefabs/Garden/Fountain.txt", "old"}});
  auto bundle = Bundle::Load(file);
  Asset<TextAsset> old = bundle->Get<TextAsset>("fountain");
  EXPECT_EQ(Wait(bundle->GetAsync<TextAsset>("fountain")), old);
  EXPECT_EQ(Bundle::Load(file), bundle);

  Make("garden", {{"Prefabs/Garden/Fountain.txt", "new"}, {"Bench.txt", ""}});
  EXPECT_FALSE(bundle->Get<TextAsset>("bench")) << "the bundle reads the new file instead of the open one";
  bundle->Unload();
  EXPECT_FALSE(bundle->Get<TextAsset>("fountain"));
  auto again = Bundle::Load(file);
  EXPECT_EQ(again->Get<TextAsset>("fountain")->Text(), "new");
  EXPECT_EQ(old->Text(), "old");
}

TEST_F(BundleTest, AssetsAreFoundByNameWithTheirReferences) {
  Bytes pixels = EncodePng({2, 2, Bytes(16, 255)});
  std::string picture(pixels.begin(), pixels.end());
  auto pictures =
      Bundle::Load(Make("pictures", {{"UI/Icon.png", picture},
                                     {"UI/Pieces.png", picture},
                                     {"UI/Pieces.json", R"({ "sprites": [{ "name": "Red", "rect": [0, 0, 1, 1] },
                                                       { "name": "Blue", "rect": [1, 0, 1, 1] }] })"}}));
  auto panels = Bundle::Load(Make("panels", {{"Config/KeyValueInfo.bytes", "sheet"},
                                             {"EncryLuaScripts/Main.lua.bytes", "script"},
                                             {"Scenes/Home.scene", "scene"},
                                             {"Panels/Bag.prefab", R"({ "name": "Bag", "components": [
                     { "type": "SpriteDrawing", "fields": { "sprite": "UI/Pieces:Blue" } }] })"}}));
  struct Case {
    const char* name;
    const char* text;
  };
  for (auto [name, text] : {Case{"keyvalueinfo", "sheet"}, {"main.lua", "script"}, {"home", "scene"}}) {
    Asset<TextAsset> found = panels->Get<TextAsset>(name);
    ASSERT_TRUE(found) << name;
    EXPECT_EQ(found->Text(), text);
  }
  Asset<Sprite> icon = pictures->Get<Sprite>("icon");
  ASSERT_TRUE(icon);
  EXPECT_EQ(icon->Name(), "Icon");
  EXPECT_EQ(icon->Picture(), pictures->Get<Texture>("icon"));
  auto pieces = pictures->GetAllParts<Sprite>("pieces");
  ASSERT_EQ(pieces.size(), 2u);
  EXPECT_EQ(Wait(pictures->GetAllPartsAsync<Sprite>("pieces")), pieces);
  Asset<SceneObject> bag = Wait(panels->GetAsync<SceneObject>("bag"));
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->Get<SpriteDrawing>()->Picture(), pieces[1]);
}

TEST_F(BundleTest, FullPathTakesPrecedenceOverFileName) {
  auto bundle = Bundle::Load(Make("icons", {{"Old/Icon.txt", "old"}, {"Icon.txt", "new"}, {"Old/Icon.json", "[]"}}));
  EXPECT_EQ(bundle->Get<TextAsset>("icon")->Text(), "new");
  EXPECT_EQ(bundle->Get<TextAsset>("old/icon")->Text(), "old");
}

TEST_F(BundleTest, SynchronousLoadJoinsRunningAsyncLoad) {
  std::string file = Make("garden", {{"a.txt", "a"}});
  auto first = Bundle::LoadAsync(file), second = Bundle::LoadAsync(file);
  auto now = Bundle::Load(file);
  ASSERT_TRUE(now);
  EXPECT_EQ(Wait(first), now);
  EXPECT_EQ(Wait(second), now);
}

TEST_F(BundleTest, FileReplacedDuringLoadIsReadAgain) {
  std::string file = Make("garden", {{"a.txt", "old"}});
  auto task = Bundle::LoadAsync(file);
  Workers::WaitAndEnd();
  Make("garden", {{"a.txt", "new"}});
  Bundle::UnloadAllBundles();
  EXPECT_EQ(Wait(task)->Get<TextAsset>("a")->Text(), "new");
}

TEST_F(BundleTest, InvalidBundleLoadsAsNull) {
  std::string whole = Make("whole", {{"a.txt", "a"}});
  Bytes bytes = *Files::Read(whole);
  ASSERT_TRUE(Files::Write(Folder + "/data/cut", std::span(bytes).first(bytes.size() / 2)));
  for (const char* name : {"cut", "missing"}) {
    EXPECT_FALSE(Bundle::Load(Folder + "/data/" + name)) << name;
    EXPECT_FALSE(Wait(Bundle::LoadAsync(Folder + "/data/" + name))) << name;
  }
  bytes[35] ^= 0x55;  // damages the entry's data
  ASSERT_TRUE(Files::Write(Folder + "/data/damaged", bytes));
  EXPECT_FALSE(Bundle::Load(Folder + "/data/damaged")->Get<TextAsset>("a"));
}

TEST_F(BundleTest, ScenesComeFromTheNewestBundleFirst) {
  WriteToPackage("resources/Scenes/Login.scene", "[0]");
  WriteToPackage("scenes.txt", "Login\nHome\n");
  Resources::Start();
  EXPECT_EQ(SceneFiles::NamesInPackage(), (std::vector<std::string>{"Login", "Home"}));
  EXPECT_EQ(SceneFiles::Load("Login")[0].AsInt(), 0);
  auto one = Bundle::Load(Make("1", {{"Scenes/Login.scene", "[1]"}}));
  auto two = Bundle::Load(Make("2", {{"Scenes/Login.scene", "[2]"}}));
  EXPECT_EQ(Wait(SceneFiles::LoadAsync("Login")).Text[0].AsInt(), 2);
  two->Unload();
  EXPECT_EQ(SceneFiles::Load("Login")[0].AsInt(), 1);
}

TEST_F(BundleTest, SceneReferencesResolveInsideItsBundle) {
  WriteToPackage("resources/Prefabs/Bench.prefab", R"({ "name": "Old bench" })");
  Resources::Start();
  auto garden =
      Bundle::Load(Make("garden", {{"Prefabs/Bench.prefab", R"({ "name": "New bench" })"},
                                   {"Scenes/Garden.scene", R"({ "objects": [{ "template": "Prefabs/Bench" }] })"}}));
  Scenes::Load("Garden");
  Application::Frame(0.01);
  EXPECT_TRUE(FindActiveObject("New bench"));
}

}  // namespace
