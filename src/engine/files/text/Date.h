#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A Gregorian date with a time of day. It doesn't store its time zone, so the caller must know whether it's UTC or
/// local time. Thread-safe.
class Date {
 public:
  Date() = default;  // 0001-01-01
  explicit Date(int64_t ticks) : _ticks(ticks) {}
  /// Throws std::out_of_range if the day or time doesn't exist.
  Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static Date UtcNow();
  static Date LocalNow();
  static Date UtcFromUnix(int64_t seconds);
  static Date LocalFromUnix(int64_t seconds);
  /// Return the date as Unix time in seconds. UnixFromUtc() is for a date in UTC, UnixFromLocal() for one in local
  /// time.
  int64_t UnixFromUtc() const;
  int64_t UnixFromLocal() const;

  int64_t Ticks() const { return _ticks; }  // units of 100 ns since 0001-01-01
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

  /// Returns the date in a format such as "yyyy/MM/dd HH:mm:ss:ffff". Each f is one digit of the second's fraction.
  std::string Text(std::string_view pattern) const;
  /// Returns "2024/01/31 08:05:00". ReadAny() can read this format on every device.
  std::string Text() const;
  /// Returns a local date in ISO 8601, with its offset to UTC: "2024-01-31T08:05:00+01:00".
  std::string LocalIsoText() const;

  /// Reads a date in exactly this format; see Text(). If the format has no year, month and day, the result is that time
  /// today, in local time. Returns nullopt if the text has another format.
  static std::optional<Date> Read(std::string_view text, std::string_view pattern);
  /// Reads a date in one of many formats: "2024/1/31", "2024-01-31T08:05:00Z", "01/31/2024 08:05". If the text has a
  /// time zone, the date is converted to local time.
  static std::optional<Date> ReadAny(std::string_view text);

 private:
  int64_t _ticks = 0;
};

}  // namespace engine
