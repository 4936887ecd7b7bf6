#pragma once
#include "ui/debug/panels/CheatPanelParent.h"

namespace engine {
class Rectangle;
class TextGraphic;
}  // namespace engine

/// Floats over the game; the rows of a category open below its button. Reopened, it comes back as it was left.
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
  void FitHeight();
  void RebuildLayout();

  bool _isMinimized = false;
  Vector3 _place;                                           // a destroyed object tells none
  static inline Table<std::string, Vector3> sPanelPosSave;  // by window, until the program ends
  static inline Table<std::string, bool> sPanelMinimizeSave;
};
