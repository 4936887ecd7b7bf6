#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"

namespace engine {

/// Input from a keyboard, from a test or from an automated run.
struct Typed {
  /// Composing: the preview of an input method, which later sends the final text as Kind::Text. Each preview replaces
  /// the last one.
  enum class Kind : uint8_t { Text, Composing, Backspace, Delete, Left, Right, Home, End, Enter, Leave };
  Kind kind = Kind::Text;
  std::string text;
};

/// A text field. The text is edited in the order of writing, and shown with joined letters. Tags in it have no effect.
/// A click focuses the field and opens the on-screen keyboard; a press elsewhere ends the editing. The label fills its
/// parent, which should have a mask, because the label moves to keep the caret visible. The caret is a child of the
/// label.
class TextInput : public Control {
 public:
  const std::string& Text() const { return _text; }
  /// Sets the text without raising Changed.
  void SetText(const std::string& text);
  /// Returns the number of letters before the cursor.
  int Cursor() const { return _cursor; }
  void Focus();
  void EndEditing();

  /// Returns the field that is being edited, or null.
  static Ref<TextInput> Focused();
  /// Sends input to the focused field, which handles it in its next OnFrame().
  static void Feed(const Typed& typed);

  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<std::string> Changed;
  CallList<std::string> Ended;

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void OnRawPointer(const RawPointer& raw, bool);
  void Take(const Typed& typed);
  void Insert(std::string_view text);
  /// Updates the text, the hint and the caret.
  void UpdateAppearance();
  void RevealCaret();
  void SetScrollOffset(const Vector2& shift);

  AUTHORED std::string _text;
  AUTHORED Ref<TextGraphic> _label;
  AUTHORED Ref<SceneObject> _hint;  // shown while the field is empty
  AUTHORED Ref<Graphic> _caret;
  AUTHORED int _limit = 0;  // maximum number of letters; 0: no limit
  AUTHORED bool _multiLine = false;
  std::u32string _letters, _composing;
  int _cursor = 0;
  std::vector<Typed> _pendingInput;
  Vector2 _scrollOffset;
  double _blinkStart = 0;  // the caret starts to blink at this time
  bool _pressed = false, _wasScreenPressed = false;
};

}  // namespace engine
