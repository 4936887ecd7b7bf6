/*
 * Checks dates against fixed texts, Unix seconds and time zones. Reading with an exact pattern is
 * strict, while ReadAny accepts several common layouts, and both give an empty result for bad
 * text. Values outside the calendar throw instead. The tests that depend on the current time or a
 * particular zone use the engine fixture, whose clock they can set.
 */
#include "engine/files/text/Date.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"

namespace {

TEST(Date, DatesRoundTripThroughExactPatterns) {
  Date date(2024, 2, 29, 8, 5, 9);
  for (const char* pattern : {"yyyy/MM/dd/HH/mm/ss", "yyyyMMddHHmmss"})
    EXPECT_EQ(Date::Read(date.Text(pattern), pattern), date);
  EXPECT_EQ(date.Text("yyyy-MM-dd"), "2024-02-29");
  // The fraction has seven digits and is cut, not rounded: 1234567 ticks give 1234, not 1235.
  EXPECT_EQ(Date(date.Ticks() + 1234567).Text("yyyy/MM/dd HH:mm:ss:ffff"), "2024/02/29 08:05:09:1234");
  EXPECT_EQ(date.WeekDay(), 4);

  // Every field needs its full number of digits and every separator must match. "+1-1" has the
  // right length for HHmm, but signs are not digits.
  std::pair<const char*, const char*> broken[] = {{"202302290000", "yyyyMMddHHmm"},
                                                  {"2400", "HHmm"},
                                                  {"12:0", "HHmm"},
                                                  {"120", "HHmm"},
                                                  {"+1-1", "HHmm"},
                                                  {"2024-1-31", "yyyy-MM-dd"},
                                                  {"2024/01/31", "yyyy-MM-dd"},
                                                  {"", "HHmm"}};
  for (auto [text, pattern] : broken) EXPECT_FALSE(Date::Read(text, pattern)) << text;
}

TEST(Date, UnixSecondsConvertBothWays) {
  EXPECT_EQ(Date::UtcFromUnix(0), Date(1970, 1, 1));
  EXPECT_EQ(Date::UtcFromUnix(1709193909), Date(2024, 2, 29, 8, 5, 9));
  EXPECT_EQ(Date(2024, 2, 29, 8, 5, 9).UnixFromUtc(), 1709193909);
  // Times before 1970 count backwards, so -1 is the last second of 1969.
  EXPECT_EQ(Date::UtcFromUnix(-1).Text(), "1969/12/31 23:59:59");
  EXPECT_EQ(Date::LocalFromUnix(1709193909).UnixFromLocal(), 1709193909);
  EXPECT_THROW(Date::UtcFromUnix(INT64_MAX), std::out_of_range);
  EXPECT_THROW(Date(2023, 2, 29), std::out_of_range);
}

using LocalDate = EngineTest;

TEST_F(LocalDate, LocalDateUsesDeviceTimeZone) {
  // This is 3 hours 30 minutes behind UTC, so 08:05 UTC becomes 04:35 local time.
  time->zoneSeconds = -12600;
  Date date = Date::LocalFromUnix(1706688300);
  EXPECT_EQ(date.LocalIsoText(), "2024-01-31T04:35:00-03:30");
  EXPECT_EQ(date.UnixFromLocal(), 1706688300);
  // Texts with a zone are converted to local time: 11:35 at +03:30 is also 08:05 UTC.
  EXPECT_EQ(Date::ReadAny("2024-01-31T08:05:00Z"), date);
  EXPECT_EQ(Date::ReadAny("2024-01-31T11:35:00+0330"), date);
  // The current time is the start of 2024 in UTC. In the device's zone it is still 2023.
  EXPECT_EQ(Date::LocalNow(), Date(2023, 12, 31, 20, 30));
  // The pattern has no date, so the day comes from the current local date.
  EXPECT_EQ(Date::Read("0805", "HHmm"), Date(2023, 12, 31, 8, 5));
}

TEST(Date, CommonDateFormatsAreParsed) {
  Date date(2024, 1, 31, 8, 5);
  for (const char* text : {"2024/1/31 8:05", "2024-01-31T08:05:00", "01/31/2024 08:05:00", " 2024.01.31 08:05:00.000 "})
    EXPECT_EQ(Date::ReadAny(text), date) << text;
  EXPECT_EQ(Date::ReadAny(date.Text()), date);
  // One extra tick shows that the ISO text keeps the smallest fraction.
  for (Date exact : {date, Date(date.Ticks() + 1)})
    EXPECT_EQ(Date::ReadAny(exact.LocalIsoText()), exact) << exact.LocalIsoText();
  // The text from year 1 is well formed, but at +01:00 its UTC time falls before the first
  // representable date.
  for (const char* text : {"", "soon", "2024", "2024/13/1", "2024/1/31 8", "2024/1/31 8:05 pm", "2024/1-31",
                           "2024-01-31T08:05:00+", "0001-01-01T00:00:00+01:00", "2024/1/31 8:61", "2024/1/31 8:05:00."})
    EXPECT_FALSE(Date::ReadAny(text)) << text;
}

}  // namespace
