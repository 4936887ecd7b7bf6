#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"

namespace engine {

/// What a keyboard, a test or the game playing itself reports.
struct Typed {
  /// Composing is what an input method offers before it becomes Text; each one replaces the last.
  enum class Kind : uint8_t { Text, Composing, Backspace, Delete, Left, Right, Home, End, Enter, Leave };
  Kind kind = Kind::Text;
  std::string text;
};

/// A field to write in. It edits in the order of writing and shows the joined text, never reading tags in it. A click
/// gives it the focus, and with that the on-screen keyboard; a press elsewhere takes it away. The label fills its
/// parent, which should mask it: it is moved to keep the caret in sight. The caret is a child of the label.
class TextInput : public Control {
 public:
  const std::string& Text() const { return _text; }
  /// Is not told as a change.
  void SetText(const std::string& text);
  /// How many letters stand before it.
  int Cursor() const { return _cursor; }
  void Focus();
  void EndEditing();

  /// None while nobody writes.
  static Ref<TextInput> Focused();
  /// Reaches the focused one in its next frame step.
  static void Feed(const Typed& typed);

  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<std::string> Changed;
  CallList<std::string> Ended;

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void OnHeard(const RawPointer& raw, bool);
  void Take(const Typed& typed);
  void Insert(std::string_view text);
  void Show();
  void PlaceCaret();
  void ScrollTo(const Vector2& shift);

  AUTHORED std::string _text;
  AUTHORED Ref<TextGraphic> _label;
  AUTHORED Ref<SceneObject> _hint;  // shown while it is empty
  AUTHORED Ref<Graphic> _caret;
  AUTHORED int _limit = 0;  // letters; 0: none
  AUTHORED bool _multiLine = false;
  std::u32string _letters, _composing;
  int _cursor = 0;
  std::vector<Typed> _typed;
  Vector2 _scrolled;
  double _movedAt = 0;  // the caret blinks from then on
  bool _pressed = false, _heardPress = false;
};

}  // namespace engine
