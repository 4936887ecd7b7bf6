#pragma once

/// Turns the rendering of shadows off while no object flies above the board. Shadows are rendered to a texture of the
/// whole screen in every frame, which is expensive. This component is on the layer of the flying objects.
class FlightShadows : public Component {
 protected:
  void OnLateFrame() override;
  void OnDisabled() override { SetShadowsDrawn(false); }

 private:
  void SetShadowsDrawn(bool isDrawn);

  AUTHORED std::vector<Ref<Component>> _drawers;
};
