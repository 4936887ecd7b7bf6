#include "content/scripts/LuaManager.h"

#include <filesystem>

#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "content/Assets.h"
#include "content/GameVersion.h"
#include "content/scripts/LuaBehaviourUIManager.h"
#include "content/updates/HotUpdateController.h"
#include "engine/files/Paths.h"
#include "engine/script/Scripts.h"

using namespace Tessel::Lua;

namespace {

struct LuaManagerTest : AssetsTest {
  void SetUp() override {
    AssetsTest::SetUp();
    Write("Resources/Prefabs/LuaManagerInstance.prefab", R"({ "name": "Host", "Tessel.Lua.LuaManager": {} })");
    Script("basic", R"(
      heard = ""
      UIManager = { Instance = { InitProperties = function() heard = heard .. "root " end } }
      function UIManager.GetUIPrefabPathStatic(name) return name end
      function UIManager.CreateUIInstance(_, _, env)
        ui = env
        return setmetatable({}, { __index = function(_, step) return step ~= "Update" and function() heard = heard .. step .. " " end end })
      end)");
  }
  void Script(const std::string& name, std::string_view text) {
    Write("Resources/EncryLuaScripts/" + name + ".lua", text);
  }
  static ScriptResults Run(const std::string& text) { return RunScript(text, "test"); }
  static std::string Heard() { return Run("local all = heard; heard = ''; return all").Get<std::string>(); }
};

TEST_F(LuaManagerTest, ScriptFunctionIsCachedOnceFound) {
  Run("UIManager, heard = nil, ''");
  LuaManager::LockUI("early");
  EXPECT_FALSE(LuaManager::CanClick());
  EXPECT_THROW(LuaManager::GetUIPrefabPath("Any"), ScriptError);
  Run(R"(UIManager = { LockStatic = function(name) heard = heard .. "+" .. name end,
                       UnLockStatic = function(name) heard = heard .. "-" .. name end })");
  LuaManager::LockUI("a");
  LuaManager::UnLockUI("a");
  Run("UIManager.LockStatic = error");
  LuaManager::LockUI("b");
  EXPECT_EQ(Heard(), "+a-a+b");
}

TEST_F(LuaManagerTest, ApostropheInPackagePathIsAccepted) {
  Install();
  const std::string package = folder + "/it's";
  std::filesystem::rename(folder + "/out/package", package);
  Paths::Set("", package);
  Resources::Start();
  EXPECT_THROW(LuaManager::Instance()->DoFile("missing"), ScriptError);
  EXPECT_TRUE(ScriptGlobal<std::string>("package.path")
                  .ends_with(Paths::PackageAssetsFolder() + "/LuaScripts/LuaScript/?/init.lua"));
}

TEST_F(LuaManagerTest, DoStringReturnsAllScriptResults) {
  Install();
  const char* ask = R"(
    local first, second, third = Tessel.Lua.LuaManager.Instance:DoString("return 1, nil, {}")
    return first == 1 and second == nil and type(third) == "table")";
  EXPECT_TRUE(Run(ask).Get<bool>());
  Run("local original original = Override('Tessel.Lua.LuaManager.DoString', function(...) return original(...) end)");
  EXPECT_TRUE(Run(ask).Get<bool>()) << "the call failed through an override";
  Run("Override('Tessel.Lua.LuaManager.DoString', nil)");
}

TEST_F(LuaManagerTest, InstalledUpdateReplacesAssetsAtNextStart) {
  for (const char* script : {"main", "Hotfix/hotfix", "Hotfix/ResidentInjectTest"})
    Script(script, "heard = heard .. 'old '");
  WriteAtlas("Resources/Icons", {"old"});
  Write("Resources/Config/KeyValue/KeyValueInfo.csv", "Key,ValueStr\n-,-\nLifeMax,5\n");
  WriteNewer("Resources/EncryLuaScripts/Hotfix/hotfix.lua", "heard = heard .. 'new '");
  WriteAtlas("Resources/Icons", {"new"}, "/newer/");
  WriteNewer("Resources/Config/KeyValue/KeyValueInfo.csv", "Key,ValueStr\n-,-\nLifeMax,7\n");
  Install();
  InstallBuiltUpdate();
  GameVersion(1, 0, 1).Save();
  Override("GameVersion.AppVersionWithoutPatches", "function() return GameVersion(1, 0, 0) end");

  HotUpdateController updates;
  updates.Start();
  Frames(2);
  EXPECT_FALSE(updates.IsPatching);
  EXPECT_EQ(Heard(), "old new old ");
  EXPECT_TRUE(GameAssetManager::LoadAltasSprite("Icons", "new"));
  EXPECT_EQ(ConfManager::Instance()->LoadKeyValueInfoSheet()->GetFloatOrDefault("LifeMax"), 7);
}

TEST_F(LuaManagerTest, LuaBehaviourPassesFieldsAndLifecycleToScript) {
  Write("Resources/Card.prefab", R"({ "name": "Card", "Tessel.Lua.LuaBehaviour": { "IsAutoInjection": true,
      "injections": [["Button_Close", "#title"], ["Head", "#title"], ["transform", "#title"]],
      "stringParams": [["word", "hello"], ["Head", "taken"]], "intParams": [["count", 3]] },
    "children": [ { "name": "Close", "active": false, "Button": {} }, { "name": "_Hidden", "Button": {} },
                  { "id": "title", "name": "Title", "RichText": {}, "PlainText": {} },
                  { "name": "TransRows", "children": [ { "name": "RectTransRow", "rect": "fill" } ] } ] })");
  Install();
  Ref<SceneObject> card = GameAssetManager::LoadPrefab("Card")->Copy();
  EXPECT_EQ(Run(R"(local keys = {} for key in pairs(ui) do keys[#keys + 1] = key end table.sort(keys)
                   return table.concat(keys, " "))")
                .Get<std::string>(),
            "Button_Close Head RectTransform_RectTransRow Text_Title Transform_TransRows gameObject pi ps transform");
  for (const char* fact : {"ui.Text_Title == ui.Head:Get(RichText)", "ui.Button_Close:Object():Name() == 'Close'",
                           "ui.ps.word == 'hello' and not ui.ps.Head and ui.pi.count == 3",
                           "ui.transform == ui.gameObject:GetTransform()"})
    EXPECT_TRUE(Run(std::string("return ") + fact).Get<bool>()) << fact;
  EXPECT_EQ(card->Get<LuaBehaviour>()->FindHierarchy(card->Child("TransRows/RectTransRow")->GetTransform()),
            "TransRows/RectTransRow");
  Frames(2);
  card->DestroyNow();
  EXPECT_EQ(Heard(), "Awake OnEnable Start OnDisable OnDestroy ");
}

TEST_F(LuaManagerTest, SecondUiRootMovesItsNodeAndIsDestroyed) {
  for (std::string name : {"One", "Two"}) {
    Write("Resources/" + name + ".prefab", R"({ "name": ")" + name + R"(" })");
    Write("Resources/Root" + name + ".prefab",
          R"({ "name": "Root", "Tessel.Lua.LuaBehaviourUIManager": { "presceneNodeName": ")" + name + R"(" } })");
  }
  Install();
  Ref<SceneObject> first = GameAssetManager::LoadPrefab("RootOne")->Copy();
  EXPECT_FALSE(GameAssetManager::LoadPrefab("RootTwo")->Copy());
  Frames();
  ASSERT_EQ(first->ChildCount(), 1);
  EXPECT_EQ(first->Child("Two(Clone)"), LuaBehaviourUIManager::Instance()->PreSceneNodeInstance);
  EXPECT_EQ(Heard(), "root ");
}

}  // namespace
