#pragma once
#include <string_view>

#include "engine/core/DataAsset.h"
#include "engine/draw/pictures/Texture.h"
#include "engine/ui/FontAsset.h"

namespace engine {

struct GuiStyle {
  Colour colour;
  float fontSize = 24;
  Vector2 alignment{0, 1};  // from left to right and from bottom to top
  Asset<FontAsset> font;    // none: the usual one
};

/// How the controls look.
class GuiSkin : public DataAsset {
 public:
  Colour Control{0.18f, 0.43f, 0.56f, 0.9f};
  Colour Pressed{0.15f, 0.79f, 1, 1};
  Colour Field{0.06f, 0.11f, 0.15f, 0.9f};
  Colour Words;
  float FontSize = 0.028f;  // of the screen's height
  std::string Font;         // empty: the usual one
};

/// Drawing at once, inside a component's DrawGui step: over the whole screen and all panels. Rectangles are pixels from
/// the upper left corner.
struct gui {
  using Style = GuiStyle;

  /// Several lines, Persian too.
  static void Label(Rect area, std::string_view text, const Style& style = {});
  /// Stretched.
  static void Picture(Rect area, const Asset<Texture>& picture);
  static void Fill(Rect area, const Colour& colour);
  /// Multiplies what is drawn from here on; each frame begins with white.
  static void SetTint(const Colour& tint);

  // ---- Controls. A press on one does not reach the game below.
  /// None: a plain one.
  static void SetSkin(Asset<GuiSkin> skin);
  /// True in the frame of the click.
  static bool Button(Rect area, std::string_view text);
  /// Gives the text as it stands now. One field is written in at a time.
  static std::string TextField(Rect area, const std::string& text);
  /// Up to EndScroll, rectangles lie in the content, and only what is inside the view shows. Gives the new position.
  static Vector2 BeginScroll(Rect view, Vector2 position, Rect content);
  static void EndScroll();
  /// Lies flat. The value is the thumb's left end.
  static float ScrollBar(Rect area, float value, float thumb, float from, float to);
  /// Whether a control has got a new value in this pass.
  static bool Changed();
  static void ClearChanged();
  /// Whether one of the last pass lies under this point of the screen.
  static bool Covers(Vector2 screen);

  /// Shows what the frame's steps have drawn.
  static void Finish();

 private:
  static void EndPass();
};
}  // namespace engine
