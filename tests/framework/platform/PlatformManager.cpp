#include "framework/platform/PlatformManager.h"

#include "engine/Engine.h"
#include "engine/script/Scripts.h"

namespace {

class PlatformManagerTest : public EngineTest {};

TEST_F(PlatformManagerTest, OnlyKnownStoreChannelsHaveName) {
  RunScript(R"(
    for channel, name in pairs({[0] = "", "iOS", "GooglePlay", "CafeBazaar", ""}) do
      Override("PlatformManager.GetChannelType", function() return channel end)
      assert(PlatformManager.Instance:GetChannelString() == name, channel)
    end
    Override("PlatformManager.GetChannelType", nil)
    assert(PlatformManager.Instance:GetChannelString() == "CafeBazaar"))",
            "channels");
}

}  // namespace
