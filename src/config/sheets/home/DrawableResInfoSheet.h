#pragma once
#include "config/RowSheet.h"

class DrawableResInfoData : public TamberUtils::CSVData {
 public:
  std::string DrawableId;
  int Type = 0;      // 0 a model, 1 a skeleton
  std::string Name;  // of the asset
};

/// The looks of persons and things.
class DrawableResInfoSheet : public KeyedSheet<DrawableResInfoData, &DrawableResInfoData::DrawableId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Drawable/DrawableResInfo";
  DrawableResInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const DrawableResInfoData> GetDrawableResInfoData(const std::string& DrawableId) const;
};
