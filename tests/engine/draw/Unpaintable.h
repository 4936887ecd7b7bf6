#pragma once
#include "engine/ui/Image.h"

/// A graphic that throws while its canvas is drawn.
class Unpaintable : public Image {
 protected:
  void Fill(VertexBuffer&) override { throw std::runtime_error("no paint"); }
};
