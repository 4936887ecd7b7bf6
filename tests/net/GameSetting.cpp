#include "net/GameSetting.h"

#include "engine/Engine.h"

namespace {

struct GameSettingTest : EngineTest {};

TEST_F(GameSettingTest, DeviceEnablesPatchAssetsDespiteSceneSetting) {
  Ref<SceneObject> object = SceneObject::Make("GameManager");
  object->SetActive(false);
  Ref<GameSetting> setting = object->Add<GameSetting>();
  setting->EnableLoadPatchAssets = false;
  setting->IsNetworkAvailable = true;
  object->SetActive(true);
  EXPECT_EQ(GameSetting::Instance(), setting);
  EXPECT_TRUE(setting->EnableLoadPatchAssets);
  EXPECT_TRUE(setting->IsNetworkAvailable) << "a setting of the scene was changed";
}

}  // namespace
