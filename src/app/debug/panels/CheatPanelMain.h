#pragma once
#include "app/debug/panels/CheatPanelParent.h"

namespace engine {
class GridLayout;
class Image;
class Rectangle;
}  // namespace engine

/// Shows a debug window on the whole screen.
class CheatPanelMain : public CheatPanelParent {
 public:
  static constexpr const char* LOG_TAG = "CheatPanelMain";
  static constexpr float CATEGORY_WIDTH = 380;

  void RefreshCurrentCategory() override;
  void FillRow(Ref<SceneObject> row, const std::string& title, CheatTask& task, int index);

  Ref<Image> ImageBackGround;
  Ref<Rectangle> TransAnchorRight;
  Ref<GridLayout> GridCheatTaskContent;

 protected:
  void OnFirstFrame() override;
};
