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

// Texts are UTF-8. Nothing here looks at the device's language or region. All of it is free on every thread.
namespace engine {

// ---- Values as text. Numbers take their shortest form that reads back: "3", "0.1", "100000".
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(char value);
/// The enumerator's name, or the number when it has none.
std::string EnumText(const TypeInfo& type, int64_t value);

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

/// A value for a place in a pattern.
class FormatValue {
 public:
  template <class T>
  FormatValue(const T& value) {
    if constexpr (std::is_enum_v<T> || std::is_same_v<T, bool> || std::is_same_v<T, char>) {
      _held = Held::Made;
      _made = ToText(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      _held = sizeof(T) == sizeof(float) ? Held::Single : Held::Double;
      _fraction = value;
    } else if constexpr (std::is_integral_v<T>) {
      _held = std::is_signed_v<T> ? Held::Signed : Held::Unsigned;
      _whole = static_cast<int64_t>(value);
    } else {
      _text = std::string_view(value);
    }
  }
  /// False when the form does not suit the value.
  bool AppendTo(std::string& text, std::string_view form) const;

 private:
  // No variant: it would be a third of what the compiler does for a small source.
  enum class Held : uint8_t { Text, Made, Signed, Unsigned, Single, Double };
  Held _held = Held::Text;
  int64_t _whole = 0;  // the bits of unsigned ones too
  double _fraction = 0;
  std::string_view _text;
  std::string _made;
};
std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);

/// Format("{0}_{1:D2}", name, 7) gives "name_07". Forms: D and D2 (at least two digits), F and F3 (two and three
/// decimals; also f), 00 and 0.00; braces are doubled. A broken pattern comes back unchanged, with a warning in the
/// log.
template <class... A>
std::string Format(std::string_view pattern, const A&... values) {
  return FormatAll(pattern, {FormatValue(values)...});
}

// ---- Values from text. Blanks around are fine; the whole text must fit, and a number its type.
/// int, int64_t, uint64_t, float, double, bool ("true" and "false" in any letter case).
template <class T>
std::optional<T> TryParse(std::string_view text);
/// Up to eight digits, with or without "0x"; FFFFFFFF is -1.
std::optional<int> TryParseHex(std::string_view text);

enum class LetterCase : uint8_t { Exact, Any };
/// An enumerator's name, or a whole number as it stands.
std::optional<int64_t> TryParseEnum(const TypeInfo& type, std::string_view text, LetterCase letters);
template <class T>
std::optional<T> TryParseEnum(std::string_view text, LetterCase letters = LetterCase::Exact) {
  auto value = TryParseEnum(TypeOf<T>(), text, letters);
  return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}
/// The member with value 0 when the text names none.
template <class T>
T ParseEnum(std::string_view text, LetterCase letters = LetterCase::Any) {
  return TryParseEnum<T>(text, letters).value_or(T{});
}

// ---- Pieces.
std::string_view Trim(std::string_view text);
/// Empty pieces stay, so there is always one more than there are separators.
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view old, std::string_view with);

// ---- Letters.
/// One character for one, the same on every device.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool SameLetters(std::string_view a, std::string_view b);  // in any letter case
/// The order people expect of names: punctuation, digits, letters. Below 0 when a comes first, 0 when they are the
/// same.
int CompareNames(std::string_view a, std::string_view b);

// ---- Characters.
/// One U+FFFD for each longest invalid start of a character. Keys are derived through it, so it must never change.
std::string DecodeUtf8(std::span<const uint8_t> bytes);
std::string CleanUtf8(std::string_view text);
/// The character at this byte, and the place of the next one; U+FFFD by the same rule.
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);
/// Some limits count in 16-bit units.
int Utf16Length(std::string_view text);
/// At most so many units; never cut inside a character.
std::string CutUtf16(std::string_view text, int units);

}  // namespace engine
