#pragma once
#include "config/RowSheet.h"

/// A row as most sheets have them.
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

template <int Number>
class GoodsSheet : public KeyedSheet<Goods, &Goods::Id> {
 public:
  GoodsSheet() : KeyedSheet(Path().c_str(), Rows) {}
  Shared<const Goods> GetGoods(int Id) const { return Find(Id); }

  static constexpr int Rows = Number < 2 ? 5000 : 100;
  static const std::string& Path() {
    static const std::string path = "Config/Goods" + std::to_string(Number);
    return path;
  }
};
