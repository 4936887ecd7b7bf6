#pragma once
#include "engine/ui/FontAsset.h"

namespace engine {

struct Fonts {
  /// Returns the default font, "Fonts/Usual", for texts that have no font.
  static const Asset<FontAsset>& Default();
  /// The character that is shown for the digit 0. Texts contain the digits 0 to 9; they are shown as the ten characters
  /// from this one on.
  static char32_t ZeroDigit();
  static void SetZeroDigit(char32_t zero);
  /// True if the language is written from right to left. Texts in both directions, such as a line with a player's name,
  /// use the direction of the language.
  static bool IsRightToLeft();
  static void SetRightToLeft(bool leftwards);
  /// A function that can replace texts before they are shown. Returns the text to show instead of `text`, or nullopt to
  /// show `text` itself.
  using TextReplacer = std::optional<std::string> (*)(std::string_view text);
  static std::optional<std::string> ApplyTextReplacer(std::string_view text);
  static void SetTextReplacer(TextReplacer wording);
  static void ResetSettings();
};

}  // namespace engine
