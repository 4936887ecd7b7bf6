#pragma once
#include "framework/RuntimeSingleton.h"
#include "framework/SimpleSingleton.h"
#include "framework/Singleton.h"

/// A manager for each kind of singleton, for the tests.
namespace Staff {

class Steward : public MarlowFramework::Singleton<Steward> {
 public:
  static inline int readied = 0;

 protected:
  void OnWake() override {
    Singleton::OnWake();
    if (!IsDuplicate) ++readied;
  }
};

/// A manager that calls Instance() while it is still being created.
class Narcissus : public MarlowFramework::Singleton<Narcissus> {
 public:
  bool sawItself = false;

 protected:
  void OnWake() override {
    Singleton::OnWake();
    sawItself = Instance() == this;
  }
};

class Mayfly : public MarlowFramework::Singleton<Mayfly> {};

class Bell : public RuntimeSingleton<Bell> {};

class Cook : public SimpleSingleton<Cook> {
 public:
  void Init() override { spoons = 3; }
  int Count() const { return spoons; }
  int spoons = 0;
};

/// A manager whose destructor destroys another manager, the Cook.
class Innkeeper : public SimpleSingleton<Innkeeper> {
 public:
  ~Innkeeper() override { Cook::Instance()->Destroy(); }
};

}  // namespace Staff
