#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A Gregorian date with its time of day, in whatever zone its maker had in mind. Free on every thread.
class Date {
 public:
  Date() = default;  // 0001-01-01
  explicit Date(int64_t ticks) : _ticks(ticks) {}
  /// Throws std::out_of_range for a day or time that does not exist.
  Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static Date UtcNow();
  static Date LocalNow();
  static Date UtcFromUnix(int64_t seconds);
  static Date LocalFromUnix(int64_t seconds);
  /// The Unix seconds of this date when it is meant as UTC, or as local time.
  int64_t UnixFromUtc() const;
  int64_t UnixFromLocal() const;

  int64_t Ticks() const { return _ticks; }  // 100 ns each, since 0001-01-01
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Millisecond() const;
  int WeekDay() const;  // 0 is Sunday

  Date AddSeconds(int64_t seconds) const;
  auto operator<=>(const Date& other) const = default;

  /// By a pattern of yyyy, MM, dd, HH, mm, ss and f (a digit of the second's fraction each): "yyyy/MM/dd
  /// HH:mm:ss:ffff".
  std::string Text(std::string_view pattern) const;
  /// The form that ReadAny reads back on every device: "2024/01/31 08:05:00".
  std::string Text() const;
  /// ISO 8601 of a local date, with its offset to UTC.
  std::string IsoText() const;

  /// Exactly this pattern, as Text writes it. Without year, month and day it is a time of this day, in local time.
  static std::optional<Date> Read(std::string_view text, std::string_view pattern);
  /// "2024/1/31", "2024-01-31T08:05:00Z", "01/31/2024 08:05"; what names a zone is turned into local time.
  static std::optional<Date> ReadAny(std::string_view text);

 private:
  int64_t _ticks = 0;
};

}  // namespace engine
