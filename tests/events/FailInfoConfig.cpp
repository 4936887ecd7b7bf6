#include "events/FailInfoConfig.h"

#include "clock/TimeUtility.h"
#include "config/sheets/events/ActivityFailConditionInfoSheet.h"
#include "engine/Engine.h"

namespace {

class FailInfoTest : public EngineTest {
 protected:
  static FailInfoConfig Rule(const std::string& recoverType, const std::string& recoverTime) {
    ActivityFailConditionInfoData row;
    row.FailCondition = "Le, 0";
    row.FailResult = "reload";
    row.RecoverType = recoverType;
    row.RecoverTime = recoverTime;
    row.RecoverPrice = "Gold|30";
    return FailInfoConfig(row);
  }
};

TEST_F(FailInfoTest, FailureIsReportedOnceAndRecoversAfterItsDuration) {
  Frames(1, 23 * 3600 + 3000);  // ten minutes before midnight
  for (auto [type, time, rest] : {std::tuple{"Disposable", "3|1800|5", 1800},
                                  {"Continues", "", 0},
                                  {"RefreshEveryDay", "3|0|5", 600},
                                  {"RefreshEveryDay", "3|3600|5", 4200}}) {
    FailInfoConfig rule = Rule(type, time);
    EXPECT_EQ(rule.FailBuyCount, 0);
    EXPECT_FALSE(rule.TestIsFailed(1).isFailed);
    EXPECT_EQ(rule.TestIsFailed(0).result, EFailResult::Reload);
    EXPECT_TRUE(rule.TestIsFailed(0).isFailed);
    EXPECT_EQ(rule.TestIsFailed(0).result, EFailResult::Unknown);
    EXPECT_EQ(rule.RecoverRestTime(), rest) << type;
    EXPECT_EQ(rule.TestRecovered().recovered, rest == 0);
    rule.FailTimeStamp -= rest;
    if (rest > 0 && type == std::string("Disposable")) EXPECT_EQ(rule.TestRecovered().count, 3);
  }
}

TEST_F(FailInfoTest, FastClockDelaysRecoveryAtMostByRuleDuration) {
  FailInfoConfig rule = Rule("Disposable", "3|1800|5");
  rule.TestIsFailed(0);
  rule.FailTimeStamp += 100'000;
  EXPECT_FALSE(rule.TestRecovered().recovered);
  Frames(1, 1800);
  EXPECT_TRUE(rule.TestRecovered().recovered);
}

TEST_F(FailInfoTest, FailureWithUnknownRuleNeverRecovers) {
  FailInfoConfig rule = Rule("Someday", "3|0|5");
  EXPECT_TRUE(TakeLogged("Someday"));
  rule.TestIsFailed(0);
  EXPECT_FALSE(rule.TestRecovered().recovered);
}

}  // namespace
