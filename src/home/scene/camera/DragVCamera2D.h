#pragma once

// TODO: pans and zooms the virtual camera of a story scene.
class DragVCamera2D : public Component {
 public:
  bool CamInputControl = true;
};
