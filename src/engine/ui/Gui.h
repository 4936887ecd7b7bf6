#pragma once
#include <string_view>

#include "engine/core/DataAsset.h"
#include "engine/draw/pictures/Texture.h"
#include "engine/ui/FontAsset.h"

namespace engine {

struct GuiStyle {
  Colour colour;
  float fontSize = 24;
  Vector2 alignment{0, 1};  // 0 to 1, from left to right and from bottom to top
  Asset<FontAsset> font;    // null: the default font
};

class GuiSkin : public DataAsset {
 public:
  Colour Control{0.18f, 0.43f, 0.56f, 0.9f};
  Colour Pressed{0.15f, 0.79f, 1, 1};
  Colour Field{0.06f, 0.11f, 0.15f, 0.9f};
  Colour Words;
  float FontSize = 0.028f;  // fraction of the screen's height
  std::string Font;         // empty: the default font
};

/// Immediate mode GUI. It can be used in a component's DrawGui step, and is drawn over the whole screen, above all
/// panels. Rectangles are in pixels from the upper left corner.
struct gui {
  using Style = GuiStyle;

  /// Draws a text with line breaks, from left to right or from right to left.
  static void Label(Rect area, std::string_view text, const Style& style = {});
  /// Draws a texture, stretched to the area.
  static void Picture(Rect area, const Asset<Texture>& picture);
  static void Fill(Rect area, const Colour& colour);
  /// Sets a colour that multiplies the colour of everything drawn after this call. It is white at the start of each
  /// frame.
  static void SetTint(const Colour& tint);

  // ---- Controls. Presses on them don't reach the game behind them.
  /// Sets the look of the controls. Null: the default look.
  static void SetSkin(Asset<GuiSkin> skin);
  /// Returns true in the frame in which the button is clicked.
  static bool Button(Rect area, std::string_view text);
  /// Returns the text with the player's changes. Only one field can be edited at a time.
  static std::string TextField(Rect area, const std::string& text);
  /// Starts a scroll view and returns its new position. Until EndScroll(), rectangles are relative to the content, and
  /// only the part inside `view` is visible.
  static Vector2 BeginScroll(Rect view, Vector2 position, Rect content);
  static void EndScroll();
  /// Shows a horizontal scroll bar for the range `from` to `to`, and returns the new value. The value is the thumb's
  /// left end; `thumb` is the thumb's length.
  static float ScrollBar(Rect area, float value, float thumb, float from, float to);
  /// True if a control has returned a new value in this frame.
  static bool Changed();
  static void ClearChanged();
  /// Hit test: true if a control of the last frame is at this screen point.
  static bool Covers(Vector2 screen);

  /// Draws everything that this frame has added.
  static void DrawAll();

 private:
  static void EndPass();
};
}  // namespace engine
