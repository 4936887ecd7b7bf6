#pragma once
#include "config/BaseJsonSheet.h"
#include "config/CSVAutoTypeVar.h"
#include "config/RowSheet.h"

/// Small config sheets for the tests: their row classes, and the classes that read them.
namespace Market {

enum class Colour { Green, Red, Yellow };

class Fruit : public TamberUtils::CSVData {
 public:
  std::string Name;
  std::optional<std::string> Motto;
  int Count = 7;
  uint64_t Code = 0;
  float Weight = 0;
  bool Ripe = false;
  Colour Skin = Colour::Yellow;
  std::vector<std::string> Friends;
  std::optional<std::vector<int>> Seeds;
  std::vector<float> Prices;
  std::optional<std::vector<bool>> Days;
};

/// Settings that are read from a sheet into static fields.
class Press : public TamberUtils::CSVAutoTypeVar<Press> {
 public:
  static inline int Tons = 1;
  static inline float Speed = 1;
  static inline bool Loud = false;
  static inline std::string Owner = "nobody";
};

}  // namespace Market

class FruitSheet : public KeyedSheet<Market::Fruit, &Market::Fruit::Name> {
 public:
  FruitSheet() : KeyedSheet("Config/Fruit", 4) {}
  Shared<const Market::Fruit> GetFruit(const std::string& Name) const { return Find(Name); }
};

class FruitBySkinSheet : public GroupedSheet<Market::Fruit, &Market::Fruit::Skin> {
 public:
  FruitBySkinSheet() : GroupedSheet("Config/Fruit", 4) {}
  RowGroup<Market::Fruit> GetFruits(Market::Colour skin) const { return Find(skin); }
};

/// A sheet with an additional index, which Init() builds: the fruits by their colour.
class FruitTreeSheet : public KeyedSheet<Market::Fruit, JoinedKey<&Market::Fruit::Name, &Market::Fruit::Count>> {
 public:
  FruitTreeSheet() : KeyedSheet("Config/Fruit", 4) {}
  void Init() override {
    for (const auto& fruit : DataArray) Put(fruit, Trees[fruit->Skin]);
  }
  Shared<const Market::Fruit> GetFruit(const std::string& Name, int Count) const { return Find(Name, Count); }

  Table<Market::Colour, RowGroup<Market::Fruit>> Trees;
};

/// A sheet whose Init() fails on all threads except the main thread.
class ShyFruitSheet : public FruitSheet {
 public:
  void Init() override {
    if (!Application::OnMainThread()) throw std::runtime_error("too many eyes");
  }
};

class GardenSheet : public BaseJsonSheet {
 public:
  std::vector<std::string> Beds;
};
