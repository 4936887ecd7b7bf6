// C++ classes that the script tests use from Lua.
#pragma once
#include "Activity.pb.h"
#include "engine/core/Always.h"
#include "engine/core/Core.h"
#include "engine/script/ScriptFunction.h"

namespace Garden {

enum class Season { Spring, Summer, Winter = 7 };

struct Spot {
  int x = 0;
  float y = 0.5f;
  int Sum() const;
  void Step() { ++x; }
};

struct Branch {
  std::vector<Branch> Children;
};

/// An iterator over a list: MoveNext() and Current().
struct Steps {
  bool MoveNext() { return ++At < std::ssize(Leaves); }
  PROPERTY int Current() const { return Leaves.at(At); }
  std::vector<int> Leaves;
  int At = -1;
};

class Plant;

/// A value that holds a plain pointer. A script may store the value and use it again in a later call. The pointer is
/// then no longer valid, because its object may have been destroyed.
struct Bed {
  std::vector<Plant*> Plants() const { return {Only}; }
  Plant* Only = nullptr;
};

/// A tracked object: handles to it become null when it is destroyed.
class Plant : public Tracked {
 public:
  Plant() = default;
  explicit Plant(std::string name);
  virtual std::string Kind() const;
  std::string Describe() const;
  int Over(int count);
  std::string Over(const std::string& text);
  bool IsCalled(const std::string& name) const { return Name == name; }
  float Over(float share);
  int Over(int a, int b);
  void Fail();
  bool Measure(float scale, int& height, std::string& unit);
  Ref<Plant> Self();
  Bed Around() { return {this}; }
  int Spread(Spot& spot, int& times);
  Routine Grow(int steps);
  std::string_view Label() const;
  void Outshine(Plant& other);
  PROPERTY int Height() const;
  void SetHeight(int height);
  virtual bool HasShade(const Plant* tree = nullptr, int = 12) const { return tree; }
  static int IncrementCount();
  static bool IsTaller(const Plant& one, const Plant& other) { return one._height > other._height; }
  PROPERTY static Plant* First();

  std::string Name;
  Spot Place;
  std::vector<Spot> Spots;
  std::vector<int> Leaves;
  Table<std::string, Spot> Named;
  std::optional<Spot> Shade;
  Ref<Plant> Neighbour;
  std::unique_ptr<Spot> Root;
  Season Blooms = Season::Summer;
  Callback<int(int)> OnWater;
  ScriptTable Notes;
  static inline int Count = 0;

 private:
  int _height = 3;
};

class Rose : public Plant {
 public:
  Rose() = default;
  explicit Rose(std::string name) : Plant(std::move(name)) {}
  std::string Kind() const override;
  bool HasShade(const Plant* tree, int) const override { return tree; }
  int Thorns = 12;
};

/// A tracked object that is stored by value, so a list that grows moves it.
struct Pebble : Tracked {
  explicit Pebble(int weight = 1) : Weight(weight) {}
  int Weight;
};

}  // namespace Garden

template <>
inline constexpr bool engine::describe::Copyable<Garden::Pebble> = true;

namespace Garden {

/// A class whose objects are held by std::shared_ptr, but are not tracked.
struct Seed {
  int Weight = 1;
  std::shared_ptr<std::vector<int>> Marks = std::make_shared<std::vector<int>>();
};

/// A class whose objects are passed to listeners by pointer, and are only valid during the call.
struct Event {
  virtual ~Event() = default;
  int Strength = 1;
};
struct Rain : Event {
  float Millimetres = 2.5f;
};

class IVisitor {
 public:
  virtual ~IVisitor() = default;
  virtual int OnVisit(const std::string& who, int hour) = 0;
  virtual void OnLeave() = 0;
};

class IKeeper {
 public:
  virtual ~IKeeper() = default;
};
class Gnome : public Component, public IKeeper {
 public:
  std::string Hat;
  Callback<void()> Farewell;

 protected:
  void OnDestroyed() override { Farewell(); }
};

/// Static functions and fields, which scripts reach without an object.
struct Shed {
  static Spot Make(int x);
  static std::vector<Spot> MakeList(int count);
  static int Total(const Table<std::string, Spot>& spots);
  static int Total(const std::vector<Spot>& spots);
  static int CountBranches(const Branch& branch);
  static int Sum(const std::vector<int>& leaves);
  static std::string Order(const Table<std::string, int>& table);
  static Shared<Seed> Keep(Shared<Seed> seed);
  static std::string NameOf(Plant* plant = nullptr);
  static void Praise(Plant& plant) { Favourite = &plant; }
  static void Fence(const Spot& spot) { Fenced = &spot; }
  static void Plan(const std::vector<int>* leaves) { Planned = leaves; }
  static void Adopt(std::unique_ptr<Plant> plant) { Adopted = std::move(plant); }
  static int Seven() { return 7; }
  static void Rake(std::vector<int>& leaves) { leaves.push_back(7); }
  static void Store(Shared<Seed>& place, int& count) { place = std::make_shared<Seed>(), ++count; }
  static void KeepRoutine(Routine steps) { Begun = std::move(steps); }
  static int HeightOf(Plant* plant) { return plant->Height(); }
  static int HeightOfFirst(const std::vector<Plant*>& row) { return row.at(0)->Height(); }
  static int WeightOfFirst(const std::vector<Pebble>& pebbles) { return pebbles.at(0).Weight; }
  static int Progress(const std::vector<Protocol::ActivityGoalData>& goals) { return goals.at(0).progress(); }
  static std::vector<int>& Rows() { return Planted; }
  static Spot* Corner() { return &Middle; }
  static Spot& PlaceAt(int at) {
    if (at >= std::ssize(Places)) Places.resize(at + 1);
    return Places[at];
  }
  static Plant* Tallest() { return Favourite; }
  static Always<Plant> Oldest() { return Favourite; }
  static std::array<Plant*, 2> Pair() { return {Favourite, Favourite}; }
  static int WeightOf(Shared<Seed> seed) { return seed->Weight; }
  static std::vector<Plant*> Row(Plant* plant) { return {plant, plant}; }
  static Task<int> Harvest() {
    co_await NextFrame();
    co_return 7;
  }
  static constexpr Spot Gate{1, 2};
  static inline const std::vector<int> Sizes{1, 2};
  static inline Plant* Favourite = nullptr;
  static inline const Spot* Fenced = nullptr;
  static inline const std::vector<int>* Planned = nullptr;
  static inline std::vector<int> Planted;
  static inline Spot Middle;
  static inline std::vector<Spot> Places;
  static inline std::vector<Pebble> Wall;
  static inline std::unique_ptr<Plant> Adopted;
  static inline Routine Begun;
  static inline Listeners<void(int)> Rang;
  static void Raise(const Callback<void(Event*)>& listener);
  static void Tell(const Callback<void(const Event&)>& listener);
  static Callback<int(int)> Doubler();
  static int Apply(const Callback<int(int)>& f, int value);
  static void HandOn(const Callback<void(ScriptResults)>& to, const ScriptResults& thing) { to(thing); }
  static bool Same(const Callback<void()>& a, const Callback<void()>& b);
  static int Visit(std::shared_ptr<IVisitor> visitor);
  static bool SameVisitor(std::shared_ptr<IVisitor> a, std::shared_ptr<IVisitor> b);
  static void AddRegular(Ref<IVisitor> visitor);
  static void RemoveRegular(Ref<IVisitor> visitor);
  static std::unique_ptr<Plant> Give();
  static inline std::shared_ptr<Seed> Kept;
  static inline std::vector<Ref<IVisitor>> Regulars;
};

}  // namespace Garden
