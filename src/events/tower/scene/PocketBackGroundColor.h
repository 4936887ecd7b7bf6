#pragma once
#include "engine/draw/materials/Material.h"
#include "events/tower/IPocketBuildingScene.h"

/// The sky behind the tower. Each group of floors has its own colour, with a gradient between neighbouring groups.
class PocketBackGroundColor : public Component, public IPocketMoveWithScrollService {
 public:
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  Colour GetHexColor(const std::string& hexStr);

  int GradientOffset = 1;  // height of the gradient on each side of a border, in floors

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  Asset<Material> _bgColorMat;
  Table<std::string, Colour> _hexColorMapCache;
};
