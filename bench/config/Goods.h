#pragma once
#include "config/RowSheet.h"

/// A row of a config sheet, with the types of columns that most sheets have.
class Goods : public TamberUtils::CSVData {
 public:
  int Id = 0;
  std::string Name;
  std::string Icon;
  int Price = 0;
  float Discount = 0;
  bool Hidden = false;
  std::string Description;
  std::optional<std::vector<int>> Parts;
};

class GoodsSheet : public KeyedSheet<Goods, &Goods::Id> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Goods";
  static constexpr int Rows = 5000;
  GoodsSheet() : KeyedSheet(CONFIG_PATH, Rows) {}
  Shared<const Goods> GetGoods(int Id) const { return Find(Id); }
};
