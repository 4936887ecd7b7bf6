#include "events/tokens/ActivityCurrencyRecycler.h"

#include "Activity.pb.h"
#include "Common.pb.h"
#include "net/GameSetting.h"
#include "net/Server.h"

namespace {

using ActivityCurrencyRecyclerTest = ServerTest;

TEST_F(ActivityCurrencyRecyclerTest, TokenExchangeRequestCallsBackExactlyOnce) {
  std::vector<std::string> heard;
  auto take = [&](int code, const std::vector<Protocol::UserItem>& items) {
    heard.push_back(Format("{0}:{1}", code, items.empty() ? 0 : items[0].quantity()));
  };
  EXPECT_FALSE(ActivityCurrencyRecycler::RecycleCoinOnNetwork(50102, 0, take));
  for (auto [fault, answer] : {std::pair{"", "0:12"}, {"code=21", "21:12"}, {"status=500", "20:0"}, {"page", "20:0"}}) {
    ChangeServerState(Format(R"({{"faults": {{"recycleactivitytoken": "{0}"}}}})", fault));
    EXPECT_TRUE(ActivityCurrencyRecycler::RecycleCoinOnNetwork(50102, 6, take));
    ASSERT_TRUE(WaitFor([&] { return !heard.empty(); })) << fault;
    EXPECT_EQ(heard, std::vector<std::string>{answer}) << fault;
    heard.clear();
  }
  GameSetting::Instance()->IsNetworkAvailable = false;
  ActivityCurrencyRecycler::RecycleCoinOnNetwork(50102, 6, take);
  EXPECT_EQ(heard, std::vector<std::string>{"20:0"});
}

}  // namespace
