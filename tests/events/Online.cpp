#include "LoginAccount.pb.h"
#include "events/ActivityManager.h"
#include "events/ActivityNetStateComponent.h"
#include "player/OnlinePlayer.h"
#include "player/cloud/GameDataManager.h"

namespace {

class EventsOnline : public OnlinePlayerTest {
 protected:
  static constexpr const char* Id = "ACT_GIFT_A";
  static constexpr int Period = 100'000;

  void Start() override {
    OnlinePlayerTest::Start();
    Events()->InitActivityData();
    WaitForAnswers();
  }
  static Ref<ActivityManager> Events() { return ActivityManager::Instance(); }
  void Pass(int seconds) {
    Frames(1, seconds);
    Events()->UpdateAllActivity();
    WaitForAnswers();
  }
  void Fault(const std::string& fault) { ChangeServerState(R"({"faults": {"getactivitystate": ")" + fault + "\"}}"); }
};

TEST_F(EventsOnline, EventStartsAfterFailedServerRecovers) {
  ChangeServerState(Format(R"({{"events": {{"{0}": {{"start": {1}, "seconds": [0, {2}, 0, 0], "told": {{}}}}}}}})", Id,
                           static_cast<int64_t>(std::time(nullptr)) - 10, Period));
  for (std::string fault : {"page", "status=500", "code=20"}) {
    Fault(fault);
    Restart();
    EXPECT_FALSE(Events()->IsActivityOpen(Id)) << fault;
    Fault("");
    Pass(11);
    EXPECT_TRUE(Events()->GetActivity(Id)) << fault;
    Events()->JoinActivity(Id);
    EXPECT_TRUE(Events()->IsActivityOpen(Id)) << fault;
  }
  EXPECT_EQ(Events()->GetActivity(Id)->JoinTimes, 1);
  Fault("bare");
  Restart();
  EXPECT_TRUE(Events()->GetActivity(Id)) << "an answer without a header was ignored";
}

/// On this device, the server has offered the event to a guest. The guest then logs in to the account of player 1003,
/// who has already completed the event. It must not be possible to join the event again.
TEST_F(EventsOnline, GuestEventOfferDoesNotCarryOverToAccount) {
  ChangeServerState(
      Format(R"({{"events": {{"{0}": {{"start": {1}, "seconds": [0, {2}, 0, 0], "finished": {{"CompleteTimes": 1}},
                                        "told": {{}}}}}},
                    "players": {{"1003": {{"record": {{"UData": {{"ActivityData": {{"ActivityDataMap":
                                        {{"{0}": {{"CompleteTimes": 1, "ActivitySN": 7}}}}}}}}}}}}}}}})",
             Id, static_cast<int64_t>(std::time(nullptr)) - 10, Period));
  Restart();
  EXPECT_TRUE(Events()->GetActivity(Id)->CanJoinActivity());
  Protocol::LoginResponse kaveh;
  kaveh.set_udid("1003");
  kaveh.mutable_udata()->set_level(5);
  GameDataManager::Instance()->OverwriteGameData(kaveh);
  EXPECT_FALSE(Events()->HasActivity(Id));
  WaitForAnswers();
  EXPECT_FALSE(Events()->GetActivity(Id)->CanJoinActivity());
}

}  // namespace
