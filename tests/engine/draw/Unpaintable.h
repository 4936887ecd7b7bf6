#pragma once
#include "engine/ui/Image.h"

/// Fails in the middle of its canvas.
class Unpaintable : public Image {
 protected:
  void Fill(VertexBuffer&) override { throw std::runtime_error("no paint"); }
};
