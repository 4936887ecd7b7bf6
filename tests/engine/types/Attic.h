// Unusual ways to declare a class. The generated descriptions must make all of them usable from scripts.
#pragma once

namespace Attic {

enum Marks { Dusty = 1 << 0, Torn = 1 << 1, Lost = 1 << 2 };

struct Spot {
  int Row = 0;
  bool operator==(const Spot&) const = default;
};
struct Label {
  const int Number = 4;
};
struct Shelf {
  std::vector<Label> Labels{{}};
};

class INamed {
 public:
  virtual ~INamed() = default;
  virtual const std::string& Name() const = 0;
};

struct Box {
  int Weight = 3;
};
class Chest final : public Box {
 public:
  static constexpr const char* Woods[] = {"oak", "elm"};
  static constexpr std::string_view Metals[] = {"tin"};

  Chest();
  explicit Chest(int weight);
  int Sum(int a = 1 << 2, int b = 8 >> 1) const;
  static std::string NameOf(const INamed* named);

  int Grid[2][3] = {{1, 2, 3}, {4, 5, 6}};
  std::vector<Shelf> Shelves{{}};
  std::vector<bool> Open{true, false};
  std::pair<int, std::string> Best{7, "hat"};
  OrderedSet<std::string> Owners{"Ada", "Bo"};
  Queue<int> Turns;
};

}  // namespace Attic
