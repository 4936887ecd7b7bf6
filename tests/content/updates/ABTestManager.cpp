#include "content/updates/ABTestManager.h"

#include "LoginAccount.pb.h"
#include "config/LuaScriptCrypto.h"
#include "content/Assets.h"
#include "engine/files/Files.h"

using MarlowFramework::ABTestManager;

namespace {

using ABTestManagerTest = AssetsTest;

TEST_F(ABTestManagerTest, EachGroupLoadsItsVariantAsSoonAsItIsAssigned) {
  Write("Resources/Config/ABTest.csv", "Origin,ABTestId,UserPath\n-,-,-\nDoor,7,1-Gate;2-;nonsense\n");
  Write("Resources/Door.prefab", R"({ "name": "Door" })");
  Write("Resources/Gate.prefab", R"({ "name": "Gate" })");
  Install();
  struct Case {
    std::vector<int> groups;  // the player's groups in the A/B test with ID 7
    const char *loaded, *origin;
  };
  for (const Case& one : {Case{{}, "Door", ""}, Case{{1, 2}, "Gate", "Door"}, Case{{2}, "Door", "Door"},
                          Case{{0, 1}, "Gate", "Door"}, Case{{3}, "Door", "Door"}}) {
    std::vector<Protocol::ABTestInfo> infos;
    for (int group : one.groups) {
      infos.emplace_back().set_abtestid(7);
      infos.back().set_abtesttype(group);
    }
    ABTestManager::Instance()->SetABTestGroup(infos);
    EXPECT_EQ(GameAssetManager::LoadPrefab("Door")->Name(), one.loaded);
    EXPECT_EQ(ABTestManager::Instance()->GetOriginPath("Gate"), one.origin);
  }
}

TEST_F(ABTestManagerTest, NewestTestSheetWinsRegardlessOfUpdateOrder) {
  auto sheet = [](const std::string& variant) { return "Origin,ABTestId,UserPath\n-,-,-\nDoor,7,1-" + variant + "\n"; };
  Write("Resources/Config/ABTest.csv", sheet("Built"));
  Install();
  std::vector<HotUpdateVersionPatchData> patches;
  for (std::string version : {"1.0.10", "1.0.11", "1.0.9"}) {
    const std::string patch = folder + "/" + version, text = sheet(version);
    patches.emplace_back().VersionPatchFolder = patch;
    if (version != "1.0.11") Files::Write(patch + "/ABTest.csv", LuaScriptCrypto::Encrypt({text.begin(), text.end()}));
  }
  std::vector<Protocol::ABTestInfo> groups(1);
  groups[0].set_abtestid(7);
  groups[0].set_abtesttype(1);
  ABTestManager::Instance()->SetABTestGroup(groups);
  EXPECT_EQ(ABTestManager::Instance()->GetAssetPath("Door"), "Built");
  ABTestManager::Instance()->SetABTestInfo(patches);
  EXPECT_EQ(ABTestManager::Instance()->GetAssetPath("Door"), "1.0.10");
}

}  // namespace
