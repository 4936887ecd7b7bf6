#include "content/SplitPackManager.h"

#include "engine/Engine.h"
#include "engine/files/Device.h"
#include "engine/files/Paths.h"
#include "engine/script/Scripts.h"

namespace {

using Constant = SplitPackManager::Constant;

class SplitPackManagerTest : public EngineTest {
 protected:
  void TearDown() override {
    RunScript("Override('IpConfig.CDN_ROOT', nil)", "tear down");
    EngineTest::TearDown();
  }
};

TEST_F(SplitPackManagerTest, PackUrlsKeepFirstServerAddress) {
  Device::SetProduct("Tessel", "com.tessel.game", "1.4.0");
  RunScript("Override('IpConfig.CDN_ROOT', function() return 'https://content/' end)", "set up");
  EXPECT_EQ(Constant::PACK_URL_ROOT(), "https://content/Packs/Release/Android/1.4.0/");
  RunScript("Override('IpConfig.CDN_ROOT', function() return 'https://moved/' end)", "an update");
  EXPECT_EQ(Constant::PACK_WWISE_URL_ROOT(), "https://content/Packs/Release/Android/1.4.0/Wwise/");
  EXPECT_EQ(Constant::LOCAL_CONF_PATH(), folder + "/data/Packs/LocalPackInfo.xml");
  EXPECT_EQ(Paths::Resolve(Constant::LOCAL_BUNDLE_PATH()), folder + "/package/assets/LocalBundles");
}

}  // namespace
