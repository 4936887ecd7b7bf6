#pragma once
#include "engine/draw/materials/Material.h"
#include "events/tower/IPocketBuildingScene.h"

/// The sky behind the tower: each group of floors has its colour, and they blend where two meet.
class PocketBackGroundColor : public Component, public IPocketMoveWithScrollService {
 public:
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  Colour GetHexColor(const std::string& hexStr);

  int GradientOffset = 1;  // floors on either side of a border that the blend takes

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  Asset<Material> _bgColorMat;
  Table<std::string, Colour> _hexColorMapCache;
};
