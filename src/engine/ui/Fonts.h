#pragma once
#include "engine/ui/FontAsset.h"

namespace engine {

struct Fonts {
  /// What texts get that name none: "Fonts/Usual".
  static const Asset<FontAsset>& Usual();
  /// Texts are written with the digits 0 to 9, and shown with the ten that begin at this one.
  static char32_t Zero();
  static void SetZero(char32_t zero);
  /// Of the language. A text in both kinds of letters, such as a line with somebody's name, runs like the language.
  static bool Leftwards();
  static void SetLeftwards(bool leftwards);
  /// Gives what is shown in place of a text, or none for a text that is shown as it stands.
  using Wording = std::optional<std::string> (*)(std::string_view text);
  static std::optional<std::string> Reworded(std::string_view text);
  static void SetWording(Wording wording);
  static void Clear();
};

}  // namespace engine
