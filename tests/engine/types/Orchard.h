// Classes in the style of the game's, for the tests of the type scanner.
#pragma once
#include "engine/core/objects/Component.h"

namespace Orchard {

enum class Fruit { Apple = 3, Pear };

struct Crate {
  Fruit Kind = Fruit::Pear;
  std::vector<float> Weights;
};

/// The base of singletons.
template <class T>
class Single {
 public:
  PROPERTY static T* Instance() { return _instance; }

 protected:
  Single() { _instance = static_cast<T*>(this); }
  static inline T* _instance = nullptr;
};

class Tree : public Component, public Single<Tree> {
 public:
  static constexpr int FrameOrder = -7;
  static constexpr const char* Motto = "Grow slowly";
  struct Branch {
    int Length = 2;
    int Doubled() const { return Length * 2; }
  };
  enum class EState { Bare, InLeaf };

  std::string Name = "oak";
  ::Orchard::Fruit Fruit = Orchard::Fruit::Apple;
  static inline int Count = 0;

  PROPERTY int Height() const { return _height; }
  void SetHeight(int height) { _height = height; }
  int Grow(int metres, int times = 2) { return _height += metres * times; }
  int Grow(const std::string& wish) { return _height += static_cast<int>(wish.size()); }
  static int Twice(int n) { return n * 2; }
  virtual std::string Sound() const { return "rustle"; }
  Branch& Longest() { return _branch; }
  void Measure(int& height, std::string_view& unit) const { height = _height, unit = "m"; }

 protected:
  void OnFrame() override { ++Count; }

 private:
  AUTHORED int _height = 5;
  [[maybe_unused]] EState _state = EState::InLeaf;
  Branch _branch;
  std::vector<std::unique_ptr<Crate>> _crates;
};

class OldTree : public Tree {
 public:
  std::string Sound() const override { return "creak"; }
};

class Picker {
 public:
  virtual ~Picker() = default;
  virtual int Pick(const std::string& fruit, int count) = 0;
};
class Visitor : public Picker {
 public:
  virtual void Leave() const = 0;
};

}  // namespace Orchard
