#include "engine/files/assets/Resources.h"

#include "engine/core/Panel.h"
#include "engine/core/objects/Scenes.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/files/Scratch.h"
#include "engine/files/assets/TextAsset.h"

namespace {

/// A type of asset for these tests: one word of a ".words" file.
struct Word : Tracked {
  explicit Word(std::string text) : Text(std::move(text)) {}
  std::string Text;
};

struct ResourcesTest : ScratchEngine {
  ResourcesTest() {
    Resources::AddLoader<Word>(
        {".words"},
        [](AssetFile& file) {
          ++Decoded;
          std::vector<std::string> words(1);
          for (char c : file.ReadText()) {
            if (c == '!') throw std::runtime_error("it shouts");
            if (c == ' ')
              words.emplace_back();
            else
              words.back() += c;
          }
          return words;
        },
        [](const AssetFile&, const std::vector<std::string>& words) {
          std::vector<AssetPart> parts;
          for (const std::string& word : words) parts.push_back({word, std::make_shared<Word>(word)});
          return parts;
        });
  }
  void WriteToPackage(const std::string& path, std::string_view text) {
    Scratch::WriteToPackage("resources/" + path, text);
    Resources::Start();
  }

  static inline std::atomic<int> Decoded;
};

TEST_F(ResourcesTest, PathsIgnoreCaseAndLastExtension) {
  WriteToPackage("EncryLuaScripts/main.lua.bytes", "script");
  WriteToPackage("UI/Icon.words", "red");
  WriteToPackage("UI/Icon.txt",
                 "\xEF\xBB\xBF"
                 "about the icon");
  EXPECT_EQ(Resources::Load<TextAsset>("EncryLuaScripts/main.lua")->Text(), "script");
  EXPECT_EQ(Resources::Load<TextAsset>("ui/ICON")->Text(), "about the icon")
      << "two assets with the same path were confused";
  EXPECT_EQ(Resources::Load<Word>("ui/ICON")->Text, "red");
  EXPECT_FALSE(Resources::Load<Word>("EncryLuaScripts/main.lua")) << "an asset of another type was returned";
  EXPECT_FALSE(Resources::Load<TextAsset>("EncryLuaScripts/main"));
}

TEST_F(ResourcesTest, SameAssetIsReturnedWhileReferenced) {
  WriteToPackage("Atlas.words", "red green");
  Asset<Word> green = Resources::Load<Word>("Atlas:green");
  std::vector<Asset<Word>> all = Resources::LoadAll<Word>("atlas");
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[1], green);
  EXPECT_EQ(all[0]->Text, "red");
  EXPECT_FALSE(Resources::Load<Word>("Atlas:blue"));

  int id = green->Id();
  all.clear();
  Resources::UnloadUnused();
  EXPECT_EQ(Resources::Load<Word>("Atlas:green")->Id(), id);
  green = nullptr;
  EXPECT_NE(Resources::Load<Word>("Atlas:green")->Id(), id);

  green = Resources::Load<Word>("Atlas:green");
  green->MarkDestroyed();
  EXPECT_TRUE(Resources::Load<Word>("Atlas:green")) << "a destroyed asset was not loaded again";
}

TEST_F(ResourcesTest, LoadsAFolderInOrder) {
  for (const char* name : {"Cards/b", "Cards/Sub/c", "Cards/a", "CardsOld/x"})
    WriteToPackage(std::string(name) + ".words", name);
  std::string found;
  for (const Asset<Word>& word : Resources::LoadAll<Word>("cards")) found += word->Text + " ";
  EXPECT_EQ(found, "Cards/a Cards/b Cards/Sub/c ");
}

TEST_F(ResourcesTest, AsyncLoadsOfSameFileDecodeItOnce) {
  WriteToPackage("Atlas.words", "red green");
  Decoded = 0;
  std::vector<Task<Asset<Word>>> tasks;
  for (int load = 0; load < 30; ++load) tasks.push_back(Resources::LoadAsync<Word>(load % 2 ? "Atlas:green" : "ATLAS"));
  EXPECT_FALSE(tasks[0].Done());
  Asset<Word> red = Wait(tasks[0]), green = Wait(tasks[1]);
  EXPECT_EQ(green->Text, "green");
  for (size_t at = 0; at < tasks.size(); ++at) EXPECT_EQ(Wait(tasks[at]), at % 2 ? green : red);
  EXPECT_EQ(Decoded, 1);

  auto held = Resources::LoadAsync<Word>("Atlas"), missing = Resources::LoadAsync<Word>("Nothing");
  EXPECT_FALSE(held.Done() || missing.Done());
  Application::Frame(0.01);
  EXPECT_TRUE(held.Done() && missing.Done()) << "a request without work was not finished at once";
  EXPECT_EQ(held.Get(), red);
  EXPECT_FALSE(missing.Get());
  tasks.clear(), held = {};
  int id = red->Id();
  red = green = nullptr;
  EXPECT_NE(Resources::Load<Word>("Atlas")->Id(), id) << "a finished task keeps the asset loaded";
}

TEST_F(ResourcesTest, AssetFinishedInSpareTimeIsReportedBeforeSteps) {
  WriteToPackage("Atlas.words", "red");
  auto task = Resources::LoadAsync<Word>("Atlas");
  bool doneAtSteps = false;
  Application::AddStep(FramePhase::Steps, "a look", [&] { doneAtSteps = task.Done(); });
  EXPECT_TRUE(Wait(task));
  EXPECT_TRUE(doneAtSteps);
}

TEST_F(ResourcesTest, SynchronousLoadSharesAssetWithAsyncLoad) {
  WriteToPackage("Atlas.words", "red");
  auto task = Resources::LoadAsync<Word>("Atlas");
  Asset<Word> now = Resources::Load<Word>("Atlas");
  ASSERT_TRUE(now);
  EXPECT_EQ(Wait(task), now);
}

TEST_F(ResourcesTest, DataAssetsAreSharedAndTyped) {
  WriteToPackage("Settings/Wide.asset",
                 R"({ "type": "trial.PanelStyle", "fields": { "Width": 200, "Frame": "Prefabs/Frame" } })");
  WriteToPackage("Prefabs/Frame.prefab", R"({ "name": "Frame" })");
  auto style = Resources::Load<trial::PanelStyle>("Settings/Wide");
  ASSERT_TRUE(style);
  EXPECT_EQ(style->Name(), "Wide");
  EXPECT_EQ(style->Frame->Name(), "Frame");
  style->Width = 300;
  EXPECT_EQ(Resources::Load<trial::PanelStyle>("Settings/Wide")->Width, 300);
  EXPECT_EQ(Resources::Load<DataAsset>("Settings/Wide"), style);
  EXPECT_FALSE(Resources::Load<SceneObject>("Settings/Wide"));
  EXPECT_EQ(Wait(Resources::LoadAsync<SceneObject>("Prefabs/Frame")), style->Frame);
}

/// Loads every picture as a single pixel. Counts the pictures that were decoded, and those that were decoded on the
/// main thread.
struct PicturesTest : ResourcesTest {
  void Start() {
    Resources::Start();
    Decoded = OnMainThread = 0;
    Resources::AddLoader<Texture>(
        {".png"},
        [](AssetFile& file) {
          ++Decoded, OnMainThread += Application::OnMainThread();
          if (file.ReadData().empty()) throw std::runtime_error("it is empty");
          return Picture{1, 1, Bytes(4)};
        },
        [](const AssetFile& file, Picture picture) {
          return std::vector<AssetPart>{{file.Name(), std::make_shared<Texture>(std::move(picture))}};
        });
  }
  static inline std::atomic<int> OnMainThread;
};

TEST_F(PicturesTest, SpritesAndTexturesShareOnePicture) {
  WriteToPackage("UI/Icon.png", "x");
  WriteToPackage("UI/Atlas.png", "x");
  WriteToPackage("UI/Atlas.json",
                 R"({ "sprites": [{ "name": "a", "rect": [0, 0, 1, 1] }, { "name": "b", "rect": [0, 0, 1, 1] }] })");
  Start();
  Asset<Sprite> icon = Resources::Load<Sprite>("UI/Icon"), b = Resources::Load<Sprite>("UI/Atlas:b");
  EXPECT_EQ(Resources::Load<Texture>("UI/Icon"), icon->Picture());
  EXPECT_EQ(Wait(Resources::LoadAsync<Texture>("UI/Atlas")), b->Picture());
  EXPECT_EQ(Decoded, 2);
}

TEST_F(PicturesTest, ReferencedPicturesAreDecodedByWorkers) {
  auto shows = [](const std::string& picture) {
    return R"({ "components": [{ "type": "SpriteDrawing", "fields": { "sprite": "Pictures/)" + picture + R"(" } }] })";
  };
  for (const char* name : {"Child", "Copied", "Linked", "Light", "Bone", "Frame"})
    WriteToPackage("Pictures/" + std::string(name) + ".png", "x");
  WriteToPackage("Copied.prefab", shows("Copied"));
  WriteToPackage("Light.material", R"({ "shader": "Sprites/Default", "values": { "_MainTex": "Pictures/Light" } })");
  WriteToPackage("Cat.skeleton", R"({ "bones": [{ "name": "b" }], "pictures": { "p": { "sprite": "Pictures/Bone" } },
    "slots": [{ "bone": "b", "picture": "p" }] })");
  WriteToPackage("Wave.clip", R"({ "tracks": [{ "value": "sprite", "keys": [[0, "Pictures/Frame"]] }] })");
  WriteToPackage("Wave.controller", R"({ "states": [{ "name": "wave", "clip": "Wave" }] })");
  WriteToPackage("Linked.prefab", R"({ "components": [
    { "type": "SpriteDrawing", "fields": { "sprite": "Pictures/Linked", "materials": ["Light"] } },
    { "type": "SkeletonSprite", "fields": { "data": "Cat" } }, { "type": "Animator", "fields": { "controller": "Wave" } },
    { "type": "trial.Panel", "fields": { "Target": "Panel" } }] })");
  WriteToPackage("Style.asset", R"({ "type": "trial.PanelStyle", "fields": { "Frame": "Linked" } })");
  WriteToPackage("Panel.prefab", R"({ "components": [{ "type": "trial.Panel", "fields": { "Style": "Style" } }],
    "children": [{ "template": "Copied" }, )" +
                                     shows("Child") + "] }");
  WriteToPackage("Scenes/Home.scene", R"({ "objects": [{ "name": "Home", "template": "Panel" }] })");
  Start();

  Asset<SceneObject> panel = Wait(Resources::LoadAsync<SceneObject>("Panel"));
  ASSERT_TRUE(panel);
  Ref<SceneObject> linked = panel->Get<trial::Panel>()->Style->Frame;
  EXPECT_EQ(linked->Get<trial::Panel>()->Target, panel) << "templates that refer to each other were not linked";
  EXPECT_EQ(Decoded, 6);

  linked = nullptr, panel = nullptr;
  Scenes::LoadAsync("Home");
  EXPECT_TRUE(StepUntil([] { return FindActiveObject("Home"); }, [] { Application::Frame(0.01); }));
  EXPECT_EQ(OnMainThread, 0);
}

TEST_F(ResourcesTest, DataAssetsAndTemplatesCanReferInCircles) {
  WriteToPackage("Ring.asset", R"({ "type": "trial.PanelStyle", "fields": { "Width": 7, "Base": "Ring" } })");
  WriteToPackage("Style.asset", R"({ "type": "trial.PanelStyle", "fields": { "Width": 8, "Frame": "Frame" } })");
  WriteToPackage("Frame.prefab", R"({ "components": [{ "type": "trial.Panel", "fields": { "Style": "Style" } }] })");
  EXPECT_EQ(Resources::Load<trial::PanelStyle>("Ring")->Width, 7);
  for (auto style :
       {Wait(Resources::LoadAsync<trial::PanelStyle>("Style")), Resources::Load<trial::PanelStyle>("Style")}) {
    ASSERT_TRUE(style && style->Frame);
    EXPECT_EQ(style->Frame->Get<trial::Panel>()->Style->Width, 8);
  }
}

TEST_F(ResourcesTest, DamagedFileLoadsAsNull) {
  WriteToPackage("Loud.words", "red !");
  EXPECT_FALSE(Resources::Load<Word>("Loud"));
  EXPECT_FALSE(Wait(Resources::LoadAsync<Word>("Loud")));
}

}  // namespace
