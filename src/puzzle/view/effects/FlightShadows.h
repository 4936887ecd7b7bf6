#pragma once

/// On the layer of what flies: shadows cost a whole picture a frame, so they are drawn only while something is there.
class FlightShadows : public Component {
 protected:
  void OnLateFrame() override;
  void OnDisabled() override { Draw(false); }

 private:
  void Draw(bool flying);

  AUTHORED std::vector<Ref<Component>> _drawers;
};
