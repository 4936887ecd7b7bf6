#pragma once

namespace engine {
class TextGraphic;
}

/// The time until the next life, or until infinite lives end.
class LifeClock {
 public:
  static std::string Text();
  /// Updates a label. Lua code that does this every second should use this function instead of Text(), because each
  /// string that is passed to Lua has to be garbage collected.
  static void Show(Ref<TextGraphic> label);
};
