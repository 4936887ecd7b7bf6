#pragma once
#include "engine/ui/Pointers.h"

/// Goes while it wakes, as the second copy of a shared canvas does.
class SecondCopy : public Component {
 protected:
  void OnWake() override { Object()->Destroy(); }
};

/// Writes down what the pointer does to it.
class PointerWitness : public Component, public TakesPointer {
 public:
  std::string heard;
  bool uses = false;
  PointerKinds kinds = 0xffff;
  PointerKinds TakenKinds() const override { return kinds; }
  void OnPointer(PointerKind kind, PointerEvent& event) override {
    heard += "duc-bDew"[static_cast<int>(kind)];
    event.used = uses;
  }
};

/// A list's cell that knows which entry it shows.
class EntryWitness : public Component {
 public:
  static inline int told = 0;
  int entry = -1;
  void ScrollCellIndex(int index) {
    entry = index;
    ++told;
  }
};
