#pragma once

namespace engine {
class Canvas;
class Drawing;
}  // namespace engine

/// Keeps a skeleton in a panel just above its canvas.
class LeagueSpineLayerControl : public Component {
 public:
  Ref<Drawing> Renderer;
  Ref<Canvas> ParentCanvas;

 protected:
  void OnFrame() override;
};
