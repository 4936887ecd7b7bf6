#include "engine/core/time/Clock.h"

#include <gtest/gtest.h>

namespace {

TEST(DeviceTime, ZoneOffsetFollowsDeviceTimeZone) {
  const char* before = getenv("TZ");
  const std::string home = before ? before : "";
  for (auto [zone, hours] : {std::pair("ICT-7", 7), {"PST+8", -8}}) {
    setenv("TZ", zone, 1);
    EXPECT_EQ(DeviceTime().ZoneSeconds(0), hours * 3600);
  }
  before ? setenv("TZ", home.c_str(), 1) : unsetenv("TZ");
  tzset();  // restores the time zone for localtime_r(), which would otherwise keep that of this test
}

}  // namespace
