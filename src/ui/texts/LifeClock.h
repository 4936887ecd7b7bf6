#pragma once

namespace engine {
class TextGraphic;
}

/// The time until the next life, or until endless lives end.
class LifeClock {
 public:
  static std::string Text();
  /// For every second: a text that passed through a script would stay there as garbage.
  static void Show(Ref<TextGraphic> label);
};
