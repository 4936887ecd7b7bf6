#include "events/ActivityUtil.h"

#include "player/Player.h"

namespace {

constexpr int NewYear = 1'704'067'200;  // Monday, 1 January 2024: tests start at this time
constexpr int Hour = 3600, Day = 86400;

class ActivityUtilTest : public PlayerTest {
 protected:
  int TimestampOf(TimeCycleType cycle, const std::string& text) const {
    return ActivityUtil::GetTimestampOfCycleType(cycle, text, 2, Date(2024, 1, 1));
  }
};

TEST_F(ActivityUtilTest, TimePointIsResolvedInCurrentCycle) {
  Frames(1, 9 * Day + Hour);  // now it is 1:00 on Wednesday of the second week
  for (auto [cycle, text, day] : {std::tuple{TimeCycleType::Daily, "0600", 9.25},
                                  {TimeCycleType::Weekly, "1/0000", 7.},
                                  {TimeCycleType::Weekly, "7/1200", 13.5},
                                  {TimeCycleType::MultipleWeekly, "1/6/0000", 5.},
                                  {TimeCycleType::MultipleWeekly, "2/1/0000", 7.},
                                  {TimeCycleType::MultipleWeekly, "3/1/0600", 14.25},
                                  {TimeCycleType::Monthly, "1/0000", 0.}})
    EXPECT_EQ(TimestampOf(cycle, text), NewYear + day * Day) << text;
  EXPECT_EQ(TimestampOf(TimeCycleType::SelfRefresh, ""), 0);
}

TEST_F(ActivityUtilTest, OneTimeDateUsesDeviceTimeZone) {
  time->zoneSeconds = 3 * Hour;
  EXPECT_EQ(TimestampOf(TimeCycleType::OneTime, "202401021200"), NewYear + Day + 9 * Hour);
}

TEST_F(ActivityUtilTest, MalformedTimePointThrows) {
  for (auto [cycle, text] : {std::pair{TimeCycleType::Weekly, "0930"},
                             {TimeCycleType::Weekly, "x/0930"},
                             {TimeCycleType::Daily, "2560"},
                             {TimeCycleType::MultipleWeekly, ""},
                             {TimeCycleType::OneTime, "202413010000"}})
    EXPECT_THROW(TimestampOf(cycle, text), std::invalid_argument) << text;
}

TEST_F(ActivityUtilTest, OpenedPanelReceivesItsEventId) {
  EXPECT_FALSE(ActivityUtil::OpenPopPanel("Act_A", ""));
  EXPECT_FALSE(ActivityUtil::OpenPopPanel("", "PanelA"));
  ScriptTable data = ScriptTable::New();
  data.Set("coins", 3);
  EXPECT_TRUE(ActivityUtil::OpenPopPanel("Act_A", "PanelA", data));
  ScriptTable told = TakeScriptEvent("PanelA");
  EXPECT_EQ(told.Get<std::string>("actId"), "Act_A");
  EXPECT_EQ(told.Get<int>("coins"), 3);
  EXPECT_TRUE(ActivityUtil::OpenPanel("PanelB", "Act_B", "summary"));
  EXPECT_EQ(TakeScriptEvent("PanelB").Get<std::string>("type"), "summary");
}

TEST_F(ActivityUtilTest, ColoursAreReadFromTheirSixDigits) {
  EXPECT_EQ(ActivityUtil::HexStrToColor("FF8000"), (Colour{1, 128 / 255.f, 0, 1}));
  EXPECT_EQ(ActivityUtil::HexStrToColor(""), (Colour{0, 0, 0, 0}));
}

}  // namespace
