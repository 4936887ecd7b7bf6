#include "engine/files/text/Date.h"

#include <charconv>
#include <chrono>

#include "engine/core/time/Clock.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

constexpr int64_t TicksPerSecond = Clock::TicksPerSecond;
constexpr int64_t TicksPerDay = 86400 * TicksPerSecond;
constexpr int64_t UnixDay = 719162;                     // days from 0001-01-01 to 1970-01-01
constexpr int64_t End = 3652059 * TicksPerDay;          // the end of 9999-12-31
constexpr std::string_view PatternLetters = "yMdHmsf";  // in the order of Parts

/// Year, month, day, hour, minute, second, and the ticks since the second began.
using Parts = std::array<int, 7>;

Parts Split(int64_t ticks) {
  std::chrono::year_month_day date = std::chrono::sys_days(std::chrono::days(ticks / TicksPerDay - UnixDay));
  int second = static_cast<int>(ticks % TicksPerDay / TicksPerSecond);
  return {int{date.year()},
          static_cast<int>(unsigned{date.month()}),
          static_cast<int>(unsigned{date.day()}),
          second / 3600,
          second / 60 % 60,
          second % 60,
          static_cast<int>(ticks % TicksPerSecond)};
}

std::optional<Date> Join(const Parts& parts) {
  auto [year, month, day, hour, minute, second, fraction] = parts;
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  if (!date.ok() || year < 1 || year > 9999 || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  if (std::any_of(parts.begin(), parts.end(), [](int part) { return part < 0; })) return std::nullopt;
  int64_t days = std::chrono::sys_days(date).time_since_epoch().count() + UnixDay;
  return Date(days * TicksPerDay + (hour * 3600 + minute * 60 + second) * TicksPerSecond + fraction);
}

/// Returns the offset of a local time to UTC, in seconds. When the clocks are set back, a local time exists twice; the
/// result is then one of the two offsets.
int OffsetOfLocal(Date local) {
  int64_t guess = local.Ticks() - Clock::ZoneSeconds(local.Ticks()) * TicksPerSecond;
  return Clock::ZoneSeconds(guess);
}

/// Returns how many times the character at `at` is repeated there.
size_t RunLength(std::string_view pattern, size_t at) {
  return std::min(pattern.find_first_not_of(pattern[at], at), pattern.size()) - at;
}

/// Reads values from the start of a text, and removes them from `rest`.
struct Scanner {
  std::string_view rest;

  /// Reads a number with at most `most` digits. Returns -1 if there is no digit.
  int ReadNumber(size_t most) {
    size_t count = std::min({rest.find_first_not_of("0123456789"), rest.size(), most});
    int value = -1;
    std::from_chars(rest.data(), rest.data() + count, value);
    rest.remove_prefix(count);
    return value;
  }
  /// Reads one character if it's in `wanted`. Returns 0 if it's not.
  char ReadOneOf(std::string_view wanted) {
    if (rest.empty() || wanted.find(rest[0]) == wanted.npos) return 0;
    char taken = rest[0];
    rest.remove_prefix(1);
    return taken;
  }
};

}  // namespace

Date::Date(int year, int month, int day, int hour, int minute, int second) {
  auto date = Join({year, month, day, hour, minute, second, 0});
  if (!date)
    throw std::out_of_range(Format("no such date: {0}/{1}/{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
  *this = *date;
}

Date Date::UtcNow() { return Date(Clock::UtcTicks()); }
Date Date::LocalNow() { return UtcNow().AddSeconds(Clock::ZoneSeconds(Clock::UtcTicks())); }
Date Date::UtcFromUnix(int64_t seconds) { return Date(UnixDay * TicksPerDay).AddSeconds(seconds); }
Date Date::LocalFromUnix(int64_t seconds) {
  Date utc = UtcFromUnix(seconds);
  return utc.AddSeconds(Clock::ZoneSeconds(utc.Ticks()));
}
int64_t Date::UnixFromUtc() const { return _ticks / TicksPerSecond - UnixDay * 86400; }
int64_t Date::UnixFromLocal() const { return UnixFromUtc() - OffsetOfLocal(*this); }

int Date::Year() const { return Split(_ticks)[0]; }
int Date::Month() const { return Split(_ticks)[1]; }
int Date::Day() const { return Split(_ticks)[2]; }
int Date::Hour() const { return Split(_ticks)[3]; }
int Date::Minute() const { return Split(_ticks)[4]; }
int Date::Second() const { return Split(_ticks)[5]; }
int Date::Millisecond() const { return Split(_ticks)[6] / 10000; }
int Date::WeekDay() const { return static_cast<int>((_ticks / TicksPerDay + 1) % 7); }

Date Date::AddSeconds(int64_t seconds) const {
  constexpr int64_t Most = End / TicksPerSecond;
  int64_t ticks = std::clamp(seconds, -Most, Most) * TicksPerSecond + _ticks;
  if (ticks < 0 || ticks >= End) throw std::out_of_range("a date outside of the years 1 to 9999");
  return Date(ticks);
}

std::string Date::Text(std::string_view pattern) const {
  Parts parts = Split(_ticks);
  std::string text;
  for (size_t at = 0, run; at < pattern.size(); at += run) {
    run = RunLength(pattern, at);
    size_t part = PatternLetters.find(pattern[at]);
    if (part == PatternLetters.npos)
      text += pattern.substr(at, run);
    else if (pattern[at] == 'f')
      text += Format("{0:D7}", parts[part]).substr(0, run);
    else
      text += Format("{0:D" + std::to_string(run) + "}", parts[part]);
  }
  return text;
}

std::string Date::Text() const { return Text("yyyy/MM/dd HH:mm:ss"); }

std::string Date::LocalIsoText() const {
  std::string text = Text("yyyy-MM-ddTHH:mm:ss");
  if (_ticks % TicksPerSecond != 0) text += Text(".fffffff");
  int offset = OffsetOfLocal(*this) / 60;
  return text + (offset < 0 ? '-' : '+') + Format("{0:D2}:{1:D2}", std::abs(offset) / 60, std::abs(offset) % 60);
}

std::optional<Date> Date::Read(std::string_view text, std::string_view pattern) {
  Parts parts = {1, 1, 1};
  if (pattern.find_first_of("yMd") == pattern.npos) {
    Parts today = Split(LocalNow().Ticks());
    std::copy_n(today.begin(), 3, parts.begin());
  }
  if (text.size() != pattern.size()) return std::nullopt;
  for (size_t at = 0, run; at < pattern.size(); at += run) {
    run = RunLength(pattern, at);
    size_t part = PatternLetters.find(pattern[at]);
    std::string_view piece = text.substr(at, run);
    if (part == PatternLetters.npos) {
      if (piece != pattern.substr(at, run)) return std::nullopt;
      continue;
    }
    Scanner scanner{piece};
    parts[part] = scanner.ReadNumber(run);
    if (!scanner.rest.empty()) return std::nullopt;
    if (pattern[at] == 'f')
      for (size_t digit = run; digit < 7; ++digit) parts[part] *= 10;
  }
  return Join(parts);
}

std::optional<Date> Date::ReadAny(std::string_view text) {
  constexpr std::string_view Between = "/-.";
  Scanner scanner{Trim(text)};
  Parts parts{};
  size_t start = scanner.rest.size();
  int first = scanner.ReadNumber(4);
  bool yearFirst = start - scanner.rest.size() == 4;
  char between = scanner.ReadOneOf(Between);
  int second = scanner.ReadNumber(2);
  if (!between || scanner.ReadOneOf(Between) != between) return std::nullopt;
  int third = scanner.ReadNumber(yearFirst ? 2 : 4);
  if (yearFirst)
    parts = {first, second, third};
  else
    parts = {third, first, second};

  if (!scanner.rest.empty() && scanner.ReadOneOf("T ")) {
    parts[3] = scanner.ReadNumber(2);
    if (!scanner.ReadOneOf(":")) return std::nullopt;
    parts[4] = scanner.ReadNumber(2);
    if (scanner.ReadOneOf(":")) parts[5] = scanner.ReadNumber(2);
    if (scanner.ReadOneOf(".")) {
      size_t before = scanner.rest.size();
      parts[6] = scanner.ReadNumber(7);
      for (size_t digit = before - scanner.rest.size(); digit < 7; ++digit) parts[6] *= 10;
      scanner.rest.remove_prefix(std::min(scanner.rest.find_first_not_of("0123456789"), scanner.rest.size()));
    }
  }
  auto date = Join(parts);
  if (!date || scanner.rest.empty()) return date;

  // The rest is a time zone. Convert the date to local time.
  int offset = 0;
  if (char sign = scanner.ReadOneOf("+-Zz"); sign == '+' || sign == '-') {
    int hours = scanner.ReadNumber(2);
    scanner.ReadOneOf(":");
    int minutes = scanner.rest.empty() ? 0 : scanner.ReadNumber(2);
    if (hours < 0 || minutes < 0) return std::nullopt;
    offset = (hours * 60 + minutes) * (sign == '-' ? -60 : 60);
  } else if (!sign) {
    return std::nullopt;
  }
  if (!scanner.rest.empty()) return std::nullopt;
  int64_t utc = date->_ticks - offset * TicksPerSecond;
  if (utc < 0 || utc >= End) return std::nullopt;
  return Date(utc).AddSeconds(Clock::ZoneSeconds(utc));
}

}  // namespace engine
