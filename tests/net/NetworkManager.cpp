#include "Activity.pb.h"
#include "LoginAccount.pb.h"
#include "UserFaceBookFriend.pb.h"
#include "engine/script/Scripts.h"
#include "net/GameSetting.h"
#include "net/Server.h"

using namespace Protocol;

namespace {

using NetworkManagerTest = ServerTest;

TEST_F(NetworkManagerTest, DisabledNetworkReportsErrorImmediately) {
  GameSetting::Instance()->IsNetworkAvailable = false;
  std::vector<PostResponseType> heard;
  NetworkManager::Instance()->PostData({1}, "echo",
                                       [&](PostResponseType type, const Bytes&) { heard.push_back(type); });
  NetworkManager::Instance()->PostData({1}, "echo", {});
  EXPECT_EQ(heard, std::vector{PostResponseType::Error});
}

TEST_F(NetworkManagerTest, InvalidResponseFailsButEmptyResponseSucceeds) {
  CommonRequest request;
  request.set_udid("1002");
  for (std::string fault : {"page", "wrong", "cut=5", "status=500"}) {
    ChangeServerState(R"({"faults": {"fetchMail": ")" + fault + "\"}}");
    EXPECT_FALSE(Ask<ResponseMail>(IpConfig::OpFetchMail, request)) << fault;
  }
  ChangeServerState(R"({"faults": {"fetchMail": "code=99"}})");
  EXPECT_EQ(Ask<ResponseMail>(IpConfig::OpFetchMail, request)->returncode(), 99);
  EXPECT_TRUE(Ask<ResponseMail>("bytes/0", request));
}

TEST_F(NetworkManagerTest, ResponseWithoutHeaderIsAcceptedUnlessEmpty) {
  const Bytes refusal = {10, 2, 8, 20}, event = {18, 3, 10, 1, 'A'}, league = {18, 0};
  EXPECT_EQ(ResultCodeOf(ParseMessage<GetActivityStateResponse>(event)), OK);
  EXPECT_EQ(ResultCodeOf(ParseMessage<GetActivityStateResponse>({})), SERVER_ERROR);
  EXPECT_EQ(ResultCodeOf(ParseMessage<GetActivityStateResponse>(refusal)), SERVER_ERROR);
  EXPECT_EQ(ResultCodeOf(ParseMessage<FetchLeagueGroupRes>(league)), OK);
  EXPECT_EQ(ResultCodeOf(ParseMessage<CommonFriendsResponse>({})), OK)
      << "an empty answer with a code of its own was rejected";
  EXPECT_EQ(ResultCodeOf(ParseMessage<LoginResponse>(Bytes{8, 13})), LOGIN_NOT_MATCH);
}

TEST_F(NetworkManagerTest, AddressesFollowTheServerThatIsChosen) {
  IpConfig::UseServer("");
  InstallKeyValueSheet("ReleaseGameServerAddress,https://game/\nReleasePayServerAddress,https://pay/\n");
  EXPECT_EQ(IpConfig::CombineUrl("op", false), "https://game/op");
  EXPECT_EQ(IpConfig::CombineUrl("op", true), "https://pay/op");
  GameSetting::Instance()->GameServer = GameServerType::LocalTest;
  EXPECT_EQ(IpConfig::CombineUrl("op", true), IpConfig::CombineUrl("op", false));
  IpConfig::UseServer("http://own");
  EXPECT_EQ(IpConfig::CombineUrl("op", true), "http://own/op");
  EXPECT_EQ(IpConfig::CDN_ROOT(), "http://own/files/");
  for (auto [name, path] : {std::pair{"GetActivityStateRequest", "getactivitystate"},
                            {"ShareReq", "share"},
                            {"Requests", "requests"},
                            {"", ""}})
    EXPECT_EQ(IpConfig::GetRequestRoutine(name), path);
}

TEST(Schemas, MessageFieldsAfterGapKeepTheirNumbers) {
  EXPECT_EQ(ParseMessage<ProtoUserData>(Bytes{0xA0, 1, 7, 0x80, 2, 9}).regtime(), 9);
  EXPECT_EQ(ParseMessage<ProtoUserData>(Bytes{0x9A, 3, 1, 'x'}).misc2(), "x");
  EXPECT_TRUE(ParseMessage<VesmerLoginVerify>(Bytes{26, 0}).has_requestheader());
  EXPECT_EQ(ParseMessage<RocketLeagueMember>(Bytes{0x30, 4}).score(), 4u);
  EXPECT_EQ(ParseMessage<RecycleActivityTokenResponse>(Bytes{26, 0}).useritems_size(), 1);
  EXPECT_EQ(ParseMessage<LoginResponse>(Bytes{8, 14}).returncode(), FORCE_SERVER_DATA);
}

TEST_F(NetworkManagerTest, ScriptsAccessMessageFieldsInBothSpellings) {
  RunScript(R"(
    assert(Protocol.Code.SuccessWithData == 2 and Protocol.Code.Ok == Protocol.Code.OK)
    local request = Protocol.UserFriendsRequest({ FbId = 'fb_kaveh', FbIds = { 'fb_shirin' }, RequestHeader = { UDID = '1003' } })
    NetworkManager.Instance:PostMessage(request, IpConfig.OpGetFriendsLevel, function(kind, bytes)
      local friend = Protocol.CommonUserFriendsInfoResponse(bytes).UserFriendLevelInfos[1]
      told = kind .. friend.FbId .. friend.fbId .. friend.Level
    end)
  )",
            "post");
  ASSERT_TRUE(WaitFor([] { return !ScriptGlobal<std::string>("told").empty(); }));
  EXPECT_EQ(ScriptGlobal<std::string>("told"), "0fb_shirinfb_shirin12");
  RunScript("told = nil", "post");
}

}  // namespace
