#pragma once
#include <string>
#include <vector>

namespace Sample {

enum class Colour { None, Red, Blue = 5 };

struct Prize {
  int itemId = 0;
  float share = 1;
};

struct Basket : Prize {
  std::vector<Prize> prizes;
  Colour colour = Colour::Red;
  std::string note = "as it was";
};

}  // namespace Sample
