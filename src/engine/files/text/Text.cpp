/*
 * Converts numbers and enumerators to text and back, fills patterns, and handles UTF-8. Fractions
 * are rounded and padded as decimal digits, not in binary. Format() ends in FormatAll(), which
 * finds the places in the pattern; each FormatValue then appends itself in the form that
 * NumberFormat reads. TryParse() also reads the digit counts of these forms and the numbers for
 * TryParseEnum(). The functions that read UTF-8 share NextCharacter(), so they agree on where an
 * invalid character ends.
 */
#include "engine/files/text/Text.h"

#include <charconv>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr std::string_view Whitespace = " \t\n\v\f\r";

/// The shortest decimal digits that are parsed back to the same number. For 12.5, `all` is "125" and `point` is 2. For
/// 0.05, `all` is "5" and `point` is -1.
struct Digits {
  template <class T>
  explicit Digits(T value) : negative(std::signbit(value)) {
    char room[32];
    // The value must be finite, because "inf" and "nan" have no exponent; FractionText() and
    // FixedText() check that first. 12.5 gives "1.25e+01", so `all` is "125" and the exponent is
    // 1.
    char* end = std::to_chars(room, std::end(room), std::abs(value), std::chars_format::scientific).ptr;
    char* exponent = std::find(room, end, 'e');
    std::copy_if(room, exponent, std::back_inserter(all), [](char c) { return c != '.'; });
    exponent += exponent[1] == '+' ? 2 : 1;  // std::from_chars() doesn't accept a plus sign
    std::from_chars(exponent, end, point);
    ++point;
    if (all == "0") {
      all.clear();
      point = 0;
    }
  }
  /// Rounds to a number of decimals. Halves are rounded away from zero: 2.5 becomes 3, and -2.5 becomes -3.
  void Round(int decimals) {
    // Number of digits that stay. It's negative for 0.001 with one decimal (`point` is -2), and
    // then no digit is left, which means 0.
    int keep = point + decimals;
    if (keep >= static_cast<int>(all.size())) return;
    // The shortest digits decide, not the binary value: 1.005 with two decimals becomes 1.01,
    // although the stored double is slightly smaller.
    bool up = keep >= 0 && all[keep] >= '5';
    all.resize(std::max(keep, 0));
    if (!up) return;
    while (!all.empty() && all.back() == '9') all.pop_back();
    // No digit is left to take the carry, so it becomes a new first digit. 9.96 with one decimal
    // goes from "99" to "1" with `point` 2, which is 10.0.
    if (all.empty()) {
      all = "1";
      ++point;
    } else {
      ++all.back();
    }
  }
  std::string ToDecimalText(int wholeDigits, int decimals) const {
    // 0.05 has no digits before the point, so its leading zero comes from here; At() supplies the
    // zero behind the point.
    std::string text(std::max(0, wholeDigits - std::max(0, point)), '0');
    for (int at = 0; at < point; ++at) text += At(at);
    if (decimals > 0) text += '.';
    for (int at = point; at < point + decimals; ++at) text += At(at);
    return text;
  }
  char At(int at) const { return at >= 0 && at < static_cast<int>(all.size()) ? all[at] : '0'; }

  bool negative;
  std::string all;  // without leading zeros; empty for 0
  int point = 0;    // number of digits before the decimal point
};

template <class T>
std::string FractionText(T value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  Digits digits(value);
  std::string sign = digits.negative ? "-" : "";
  int decimals = std::max(0, static_cast<int>(digits.all.size()) - digits.point);
  // 0.0001 has `point` -3 and is still written in full. 0.00001 has -4 and becomes "1E-05"; 1e15
  // has 16 and becomes "1E+15".
  if (digits.all.empty() || (digits.point > -4 && digits.point <= 15)) return sign + digits.ToDecimalText(1, decimals);
  std::string text = sign + digits.all.substr(0, 1);
  if (digits.all.size() > 1) text += "." + digits.all.substr(1);
  int exponent = digits.point - 1;
  std::string power = std::to_string(std::abs(exponent));
  return text + (exponent < 0 ? "E-" : "E+") + (power.size() < 2 ? "0" : "") + power;
}

template <class T>
std::string FixedText(T value, int wholeDigits, int decimals) {
  if (!std::isfinite(value)) return FractionText(value);
  Digits digits(value);
  digits.Round(decimals);
  // A number that is rounded to zero loses its sign: -0.001 with two decimals is "0.00".
  return (digits.negative && !digits.all.empty() ? "-" : "") + digits.ToDecimalText(wholeDigits, decimals);
}

template <class T>
std::string WholeText(T value, int wholeDigits) {
  std::string text = std::to_string(value);
  // The zeros go between the sign and the digits: -7 with three digits is "-007".
  size_t sign = text[0] == '-';
  size_t missing = std::max(0, wholeDigits - static_cast<int>(text.size() - sign));
  return text.insert(sign, missing, '0');
}

/// The parsed form of a number, such as "D2" or "0.00"; see Format().
struct NumberFormat {
  bool onlyWhole = false;
  int wholeDigits = 1;
  int decimals = -1;  // -1: as many as the number has

  static constexpr int MaxDigits = 99;
  static std::optional<NumberFormat> Read(std::string_view text) {
    if (text.empty()) return NumberFormat();
    return text[0] == '0' ? OfZeros(text) : OfLetter(text[0] & ~0x20, text.substr(1));
  }
  static std::optional<NumberFormat> OfLetter(char letter, std::string_view digits) {
    int count = letter == 'F' ? 2 : 1;
    if (!digits.empty()) count = TryParse<int>(digits).value_or(-1);
    if (count < 0 || count > MaxDigits) return std::nullopt;
    if (letter == 'D') return NumberFormat{true, count, 0};
    return letter == 'F' ? std::optional(NumberFormat{false, 1, count}) : std::nullopt;
  }
  static std::optional<NumberFormat> OfZeros(std::string_view text) {
    size_t zeros = std::count(text.begin(), text.end(), '0'), point = std::min(text.find('.'), text.size());
    bool pointed = point < text.size();
    // Besides zeros, only one point is allowed, and not at the end. "00.0" has three zeros and its
    // point at 2, so it means two whole digits and one decimal.
    if (zeros + pointed != text.size() || text.back() == '.' || text.size() > MaxDigits) return std::nullopt;
    return NumberFormat{false, static_cast<int>(point), static_cast<int>(zeros - point)};
  }
};

}  // namespace

std::string ToText(int64_t value) { return std::to_string(value); }
std::string ToText(uint64_t value) { return std::to_string(value); }
// A float is not passed on as a double, because 0.1f would then become "0.10000000149011612".
std::string ToText(float value) { return FractionText(value); }
std::string ToText(double value) { return FractionText(value); }
std::string ToText(char value) { return std::string(1, value); }

std::string EnumText(const TypeInfo& type, int64_t value) {
  for (const Enumerator& member : type.enumerators)
    if (member.value == value) return std::string(member.name);
  return ToText(value);
}

bool FormatValue::AppendTo(std::string& text, std::string_view formText) const {
  // The form is read for texts too, so a malformed one fails for every kind of value. A valid one
  // doesn't change a text.
  auto form = NumberFormat::Read(formText);
  if (!form) return false;
  auto appendWhole = [&](auto value) {
    text += WholeText(value, form->wholeDigits);
    if (form->decimals > 0) text += "." + std::string(form->decimals, '0');
    return true;
  };
  auto appendFraction = [&](auto value) {
    if (form->onlyWhole) return false;
    text += form->decimals < 0 ? FractionText(value) : FixedText(value, form->wholeDigits, form->decimals);
    return true;
  };
  switch (_kind) {
    case Held::Signed:
      return appendWhole(_integer);
    case Held::Unsigned:
      return appendWhole(static_cast<uint64_t>(_integer));
    case Held::Single:
      // The double holds the float exactly, so the cast restores it and 0.1f is written as "0.1".
      return appendFraction(static_cast<float>(_fraction));
    case Held::Double:
      return appendFraction(_fraction);
    case Held::Text:
      text += _text;
      return true;
    case Held::Made:
      text += _ownText;
      return true;
  }
  return false;
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values) {
  auto broken = [&] {
    Log::Warning("this pattern does not fit its {} values: {}", values.size(), pattern);
    return std::string(pattern);
  };
  std::string text;
  for (size_t at = 0; at < pattern.size(); ++at) {
    char c = pattern[at];
    if (c != '{' && c != '}') {
      text += c;
      continue;
    }
    if (at + 1 < pattern.size() && pattern[at + 1] == c) {
      text += c;
      ++at;
      continue;
    }
    size_t end = pattern.find('}', at);
    if (c == '}' || end == pattern.npos) return broken();
    std::string_view place = pattern.substr(at + 1, end - at - 1);
    size_t colon = std::min(place.find(':'), place.size());
    size_t index = 0;
    auto [read, error] = std::from_chars(place.data(), place.data() + colon, index);
    // The index must fill the whole part before the colon, so "{}", "{ 0}" and "{-1}" are
    // malformed.
    if (error != std::errc() || read != place.data() + colon || index >= values.size()) return broken();
    if (!values.begin()[index].AppendTo(text, place.substr(std::min(colon + 1, place.size())))) return broken();
    at = end;
  }
  return text;
}

template <class T>
std::optional<T> TryParse(std::string_view text) {
  text = Trim(text);
  if constexpr (std::is_same_v<T, bool>) {
    if (EqualsIgnoreCase(text, "true")) return true;
    return EqualsIgnoreCase(text, "false") ? std::optional(false) : std::nullopt;
  } else {
    if constexpr (std::is_floating_point_v<T>) {
      for (T special : {std::numeric_limits<T>::quiet_NaN(), std::numeric_limits<T>::infinity(),
                        -std::numeric_limits<T>::infinity()})
        if (text == FractionText(special)) return special;
      // std::from_chars() would also accept "inf" and "nan" in any letter case.
      if (text.find_first_not_of("+-.0123456789eE") != text.npos) return std::nullopt;
    }
    // std::from_chars() rejects a plus sign, so one is removed. "+-5" keeps its plus and fails;
    // otherwise it would be read as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    auto [read, error] = std::from_chars(text.data(), end, value);
    // Parsing stops at the first character that doesn't fit, so "12a" is only rejected by the
    // comparison with `end`. An empty text or an overflow sets the error.
    return error == std::errc() && read == end ? std::optional(value) : std::nullopt;
  }
}
// The template is defined in this source file, so a type needs an instantiation here before other
// source files can link to it.
template std::optional<int> TryParse<int>(std::string_view);
template std::optional<int64_t> TryParse<int64_t>(std::string_view);
template std::optional<uint64_t> TryParse<uint64_t>(std::string_view);
template std::optional<float> TryParse<float>(std::string_view);
template std::optional<double> TryParse<double>(std::string_view);
template std::optional<bool> TryParse<bool>(std::string_view);

std::optional<int> TryParseHex(std::string_view text) {
  text = Trim(text);
  if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
  // Unsigned, because "FFFFFFFF" is too large for an int until the cast. This also rejects a minus
  // sign.
  uint32_t value = 0;
  const char* end = text.data() + text.size();
  auto [read, error] = std::from_chars(text.data(), end, value, 16);
  return error == std::errc() && read == end ? std::optional(static_cast<int>(value)) : std::nullopt;
}

std::optional<int64_t> TryParseEnum(const TypeInfo& type, std::string_view text, LetterCase letters) {
  text = Trim(text);
  // Names are tried before numbers. If several names match in any letter case, the first declared
  // one wins.
  for (const Enumerator& member : type.enumerators)
    if (letters == LetterCase::Exact ? member.name == text : EqualsIgnoreCase(member.name, text)) return member.value;
  return TryParse<int64_t>(text);
}

std::string_view Trim(std::string_view text) {
  size_t start = text.find_first_not_of(Whitespace);
  if (start == text.npos) return {};
  return text.substr(start, text.find_last_not_of(Whitespace) - start + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> pieces;
  // "a,,b" gives "a", "" and "b". An empty text gives one empty piece.
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
    pieces.emplace_back(text.substr(0, end));
  pieces.emplace_back(text);
  return pieces;
}

std::string Join(std::span<const std::string> pieces, std::string_view separator) {
  std::string text;
  for (const std::string& piece : pieces) {
    if (&piece != pieces.data()) text += separator;
    text += piece;
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view old, std::string_view with) {
  std::string result;
  // An empty `old` would be found at 0 again and again, and the loop would never end.
  if (old.empty()) return std::string(text);
  // The search goes on behind the match in the source, so inserted text is not replaced again.
  for (size_t at; (at = text.find(old)) != text.npos; text.remove_prefix(at + old.size()))
    result.append(text.substr(0, at)).append(with);
  return result.append(text);
}

char32_t NextCharacter(std::string_view text, size_t& at) {
  constexpr char32_t Invalid = 0xFFFD;
  // Bytes behind the end count as 0, which can't continue a character. So a character that is cut
  // off at the end gives Invalid.
  auto byte = [&](size_t index) { return index < text.size() ? static_cast<uint8_t>(text[index]) : 0u; };
  uint32_t first = byte(at++);
  if (first < 0x80) return first;
  // 0x80 to 0xBF can only continue a character, 0xC0 and 0xC1 would begin overlong encodings, and
  // bytes above 0xF4 would exceed U+10FFFF.
  if (first < 0xC2 || first > 0xF4) return Invalid;
  // The range of the second byte excludes overlong encodings, surrogates, and characters above U+10FFFF.
  uint32_t lowest = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
  uint32_t highest = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
  int more = first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
  // Keeps the payload bits of the first byte. The bytes E2 82 AC give 0x2, then 0x82, then 0x20AC.
  char32_t character = first & (0x3F >> more);
  for (; more > 0; --more, ++at) {
    uint32_t next = byte(at);
    // The byte that doesn't fit is not consumed, so E2 82 41 gives U+FFFD and then "A".
    if (next < lowest || next > highest) return Invalid;
    character = character << 6 | (next & 0x3F);
    lowest = 0x80;
    highest = 0xBF;
  }
  return character;
}

// Expects a character up to U+10FFFF that is not a surrogate, as NextCharacter() returns it.
void AppendCharacter(std::string& text, char32_t character) {
  if (character < 0x80) {
    text += static_cast<char>(character);
    return;
  }
  int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  // The low byte of the shifted 0xFF00 is the length mark: 0xC0, 0xE0 or 0xF0 for one, two or
  // three more bytes.
  text += static_cast<char>(0xFF00 >> (more + 1) | character >> (6 * more));
  while (more-- > 0) text += static_cast<char>(0x80 | (character >> (6 * more) & 0x3F));
}

std::string CleanUtf8(std::string_view text) {
  std::string clean;
  clean.reserve(text.size());
  for (size_t at = 0; at < text.size();) AppendCharacter(clean, NextCharacter(text, at));
  return clean;
}
std::string DecodeUtf8(std::span<const uint8_t> bytes) {
  return CleanUtf8({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

int Utf16Length(std::string_view text) {
  int units = 0;
  for (size_t at = 0; at < text.size();) units += NextCharacter(text, at) < 0x10000 ? 1 : 2;
  return units;
}

std::string TruncateToUtf16Length(std::string_view text, int units) {
  // `at` stays at the end of the last character that fits, while `next` runs ahead. With one unit
  // left, a character that needs two is dropped whole.
  size_t at = 0;
  for (size_t next = 0; next < text.size(); at = next) {
    units -= NextCharacter(text, next) < 0x10000 ? 1 : 2;
    if (units < 0) break;
  }
  return std::string(text.substr(0, at));
}

}  // namespace engine
