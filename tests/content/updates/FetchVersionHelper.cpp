#include "content/updates/FetchVersionHelper.h"

#include "content/GameVersion.h"
#include "content/Updates.h"
#include "engine/files/network/Http.h"
#include "net/Server.h"

namespace {

class FetchVersionHelperTest : public ServerTest {
 protected:
  /// Asks the server whether the game should be updated. Returns "Force", "Suggest" or "Na" (no update). If the server
  /// doesn't answer, pass a `secondsAFrame` above 0, so that the request times out.
  std::string Check(double secondsAFrame = 0) {
    std::string advice;
    FetchVersionHelper::Instance()->FetchGameVersion(
        [&](Protocol::UpdateSuggestion one) { advice += FetchVersionHelper::NameOf(one); });
    Frames(8, secondsAFrame);
    EXPECT_TRUE(secondsAFrame > 0 || WaitFor([&] { return !advice.empty(); }));
    Frames(3);
    return advice;
  }
};

TEST_F(FetchVersionHelperTest, UpdateSuggestionIsRepeatedOnlyAfterCooldown) {
  ChangeServerState(R"({"versions": {"least": "0.0.0", "latest": "99.0.0", "cool_down": 100}})");
  EXPECT_EQ(Check(), "Suggest");
  EXPECT_EQ(FetchVersionHelper::Instance()->LatestGameVersion(), "99.0.0");
  Frames(1, 99);
  EXPECT_EQ(Check(), "Na");
  Frames(1, 1);
  SetReachability(NetworkType::None);
  EXPECT_EQ(Check(), "Na");
  SetReachability(NetworkType::Local);
  ChangeServerState(R"({"versions": {"cool_down": 1000000000}})");
  EXPECT_EQ(Check(), "Suggest");
  Frames(1, 1e6);
  EXPECT_EQ(Check(), "Na");
}

TEST_F(FetchVersionHelperTest, LastForcedUpdateHoldsWhenCheckFails) {
  ChangeServerState(R"({"versions": {"least": "99.0.0", "latest": "99.0.0"}})");
  EXPECT_EQ(Check(), "Force");
  ChangeServerState(R"({"versions": {"least": "0.0.0", "latest": "0.0.0"}})");
  for (std::string fault : {"page", "status=503", "unsized, cut=0", "silent"}) {
    ChangeServerState(R"({"faults": {"": ")" + fault + "\"}}");
    EXPECT_EQ(Check(fault == "silent" ? 1 : 0), "Force") << fault;
  }
  ChangeServerState(R"({"faults": {"": null}})");
  SetReachability(NetworkType::None);
  EXPECT_EQ(Check(), "Force");
  InstallUpdate({99, 0, 0}, {});
  GameVersion(99, 0, 0).Save();
  EXPECT_EQ(Check(), "Na") << "the player was asked again to update";
  SetReachability(NetworkType::Local);
  EXPECT_EQ(Check(), "Na");
}

TEST_F(FetchVersionHelperTest, StoreLinkWithOtherSchemeIsNotOpened) {
  InstallKeyValueSheet("GooglePlay_Download_URL,file:///bin/sh\n");
  bool ran = false;
  FetchVersionHelper::Instance()->ClickUpdate(false, [&] { ran = true; });
  EXPECT_TRUE(ran);
  EXPECT_TRUE(TakeLogged("file:///bin/sh cannot be opened"));
}

}  // namespace
