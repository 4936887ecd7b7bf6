#pragma once
#include "framework/RuntimeSingleton.h"
#include "framework/SimpleSingleton.h"
#include "framework/Singleton.h"

/// Managers of all kinds for tests.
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

/// Asks for its own instance while it is made.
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

/// Takes the cook along when it goes.
class Innkeeper : public SimpleSingleton<Innkeeper> {
 public:
  ~Innkeeper() override { Cook::Instance()->Destroy(); }
};

}  // namespace Staff
