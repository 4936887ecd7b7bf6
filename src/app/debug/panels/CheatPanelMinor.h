#pragma once
#include "app/debug/panels/CheatPanelParent.h"

namespace engine {
class Rectangle;
class TextGraphic;
}  // namespace engine

/// A small panel that floats over the game. The rows of a category open below its button. The panel remembers its
/// position and state when it is closed.
class CheatPanelMinor : public CheatPanelParent {
 public:
  static constexpr const char* LOG_TAG = "CheatPanelMinor";

  void InitWindow(const std::string& windowName) override;
  void RefreshCurrentCategory() override;
  void OnBtnMinimizeClicked();

  Ref<TextGraphic> TextWindowName;
  Ref<Rectangle> RectTransTaskContent;
  Ref<Button> BtnMinimize;

 protected:
  void OnLateFrame() override;
  void OnDestroyed() override;

 private:
  void ApplyOpenOrMinimizedHeight();
  void RebuildLayout();

  bool _isMinimized = false;
  /// The position in the last frame: OnDestroyed() can't read it from the object any more.
  Vector3 _lastPosition;
  static inline Table<std::string, Vector3> sPanelPosSave;  // panel positions by window name, until the program ends
  static inline Table<std::string, bool> sPanelMinimizeSave;
};
