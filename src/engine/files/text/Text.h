#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/types/TypeInfo.h"

// Functions for UTF-8 texts. Their results don't depend on the language or region of the device. All of them are
// thread-safe.
namespace engine {

// ---- Values to text. A number gets the shortest text that is parsed back to the same number: "3", "0.1", "100000".
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(char value);
/// Returns the name of the enumerator, or the number if no enumerator has this value.
std::string EnumText(const TypeInfo& type, int64_t value);

/// Returns the name of an enumerator, and "True" or "False" for a bool.
template <class T>
  requires(std::is_integral_v<T> || std::is_enum_v<T>)
std::string ToText(T value) {
  if constexpr (std::is_same_v<T, bool>)
    return value ? "True" : "False";
  else if constexpr (std::is_enum_v<T>)
    return EnumText(TypeOf<T>(), static_cast<int64_t>(value));
  else if constexpr (std::is_signed_v<T>)
    return ToText(static_cast<int64_t>(value));
  else
    return ToText(static_cast<uint64_t>(value));
}

/// A value that Format() inserts into a pattern.
class FormatValue {
 public:
  template <class T>
  FormatValue(const T& value) {
    if constexpr (std::is_enum_v<T> || std::is_same_v<T, bool> || std::is_same_v<T, char>) {
      _kind = Held::Made;
      _ownText = ToText(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      _kind = sizeof(T) == sizeof(float) ? Held::Single : Held::Double;
      _fraction = value;
    } else if constexpr (std::is_integral_v<T>) {
      _kind = std::is_signed_v<T> ? Held::Signed : Held::Unsigned;
      _integer = static_cast<int64_t>(value);
    } else {
      _text = std::string_view(value);
    }
  }
  /// Appends the value to the text. `form` is the part after the colon in "{1:D2}". Returns false if the value can't be
  /// written in this form.
  bool AppendTo(std::string& text, std::string_view form) const;

 private:
  // `_kind` tells which of the members below contains the value. A std::variant would take a third of the compile time
  // of a small source file.
  enum class Held : uint8_t { Text, Made, Signed, Unsigned, Single, Double };
  Held _kind = Held::Text;
  int64_t _integer = 0;  // the integer; for an unsigned number, its bits
  double _fraction = 0;
  std::string_view _text;
  std::string _ownText;
};
std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);

/// Format("{0}_{1:D2}", name, 7) returns "name_07". Forms of numbers: D2 has at least two digits. F3 has three
/// decimals, F has two. 00.0 has at least two digits and one decimal. Braces are written as "{{" and "}}". A malformed
/// pattern is returned unchanged, and a warning is logged.
template <class... A>
std::string Format(std::string_view pattern, const A&... values) {
  return FormatAll(pattern, {FormatValue(values)...});
}

// ---- Text to values. Blanks around the value are ignored. Returns nullopt if other text follows, or if a number is
// too large.
/// T is int, int64_t, uint64_t, float, double or bool ("true" and "false" in any letter case).
template <class T>
std::optional<T> TryParse(std::string_view text);
/// Reads up to eight hexadecimal digits, with or without "0x". "FFFFFFFF" is -1.
std::optional<int> TryParseHex(std::string_view text);

enum class LetterCase : uint8_t { Exact, Any };
/// Reads the name of an enumerator, or a whole number, even if no enumerator has this value.
std::optional<int64_t> TryParseEnum(const TypeInfo& type, std::string_view text, LetterCase letters);
template <class T>
std::optional<T> TryParseEnum(std::string_view text, LetterCase letters = LetterCase::Exact) {
  auto value = TryParseEnum(TypeOf<T>(), text, letters);
  return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}
/// Returns the enumerator with the value 0 if the text is not an enumerator.
template <class T>
T ParseEnumOrDefault(std::string_view text, LetterCase letters = LetterCase::Any) {
  return TryParseEnum<T>(text, letters).value_or(T{});
}

// ---- Splitting, joining and replacing.
std::string_view Trim(std::string_view text);
/// Splits the text at each separator. Keeps empty pieces, so the result has one piece more than there are separators.
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view old, std::string_view with);

// ---- Letter case and order.
/// ToLower() and ToUpper() replace each character by exactly one character, so "ß" has no upper case. The result is the
/// same on every device.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
/// Compares names in the order in which people expect them: punctuation, digits, letters. Returns a negative number if
/// `a` comes first, and 0 if the names are equal.
int CompareNames(std::string_view a, std::string_view b);

// ---- Characters and UTF-8.
/// DecodeUtf8() and CleanUtf8() replace invalid UTF-8 by U+FFFD: once for each incomplete character, and once for each
/// other invalid byte. Don't change this, because encryption keys are made with it.
/// Neither function removes a byte order mark, unlike Files::ReadText().
std::string DecodeUtf8(std::span<const uint8_t> bytes);
std::string CleanUtf8(std::string_view text);
/// Returns the character at the byte `at`, and moves `at` to the next character. Returns U+FFFD for invalid UTF-8, like
/// CleanUtf8().
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);
/// Returns the length in UTF-16 units, because some length limits are defined in these units.
int Utf16Length(std::string_view text);
/// Returns the start of the text, with at most this many UTF-16 units. Doesn't cut a character into halves.
std::string TruncateToUtf16Length(std::string_view text, int units);

}  // namespace engine
