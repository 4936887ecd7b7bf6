#pragma once
#include "config/RowSheet.h"

class DrawableResInfoData : public TamberUtils::CSVData {
 public:
  std::string DrawableId;
  int Type = 0;      // 0: 3D model, 1: skeleton animation
  std::string Name;  // name of the asset
};

/// The models and skeletons of persons and objects.
class DrawableResInfoSheet : public KeyedSheet<DrawableResInfoData, &DrawableResInfoData::DrawableId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Drawable/DrawableResInfo";
  DrawableResInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const DrawableResInfoData> GetDrawableResInfoData(const std::string& DrawableId) const;
};
