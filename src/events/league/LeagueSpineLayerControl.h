#pragma once

namespace engine {
class Canvas;
class Drawing;
}  // namespace engine

/// Draws a skeleton just above the canvas of its panel.
class LeagueSpineLayerControl : public Component {
 public:
  Ref<Drawing> Renderer;
  Ref<Canvas> ParentCanvas;

 protected:
  void OnFrame() override;
};
