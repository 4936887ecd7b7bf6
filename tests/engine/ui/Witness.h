#pragma once
#include "engine/ui/Pointers.h"

/// Destroys its object as soon as it wakes, as a shared canvas does if there already is another copy of it.
class SecondCopy : public Component {
 protected:
  void OnWake() override { Object()->Destroy(); }
};

/// Records its pointer events with a letter each: a click is "d-uc", for Down, DragReady, Up and Click.
class PointerWitness : public Component, public PointerListener {
 public:
  std::string heard;
  bool uses = false;
  PointerKinds kinds = 0xffff;
  PointerKinds HandledKinds() const override { return kinds; }
  void OnPointer(PointerKind kind, PointerEvent& event) override {
    heard += "duc-bDew"[static_cast<int>(kind)];
    event.used = uses;
  }
};

/// A cell of an endless list that remembers which entry it shows.
class EntryWitness : public Component {
 public:
  static inline int told = 0;
  int entry = -1;
  void ScrollCellIndex(int index) {
    entry = index;
    ++told;
  }
};
