#pragma once
#include "engine/draw/materials/DrawValues.h"

namespace engine {
class SpriteDrawing;
}

/// A field of grass tiles, as its shader reads it.
struct GrassRenderInfo {
  int columns = 0;
  int rows = 0;
  float cellWidth = 0;
  float cellHeight = 0;
  std::vector<int> indexArray;
  std::vector<int> flipArray;
  std::vector<float> uvArray;  // the rectangles of the tiles in the picture
  float posX = 0;
  float posY = 0;
  Asset<Texture> uvIndexTexture;  // a pixel a cell: which of them it shows
  float uvWidth = 0;
  float uvHeight = 0;
};

/// Draws a whole field of grass with the one sprite of its object.
class GrassRenderSubmit : public Component {
 public:
  void Submit();
  void RefreshMaterial();

  GrassRenderInfo renderInfo;

 protected:
  void OnFirstFrame() override;

 private:
  Ref<SpriteDrawing> _render;
  DrawValues _block;
};
