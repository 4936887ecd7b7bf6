#pragma once
#include "ui/panels/PanelPart.h"

/// Part of a panel for tests. It counts the events that it receives.
class Greeting : public PanelPart {
 public:
  void Begin(Ref<Button> button) {
    Click(button, {this, &Greeting::Count});
    Listen("OnSecond", {this, &Greeting::Count});
    Listen("OnGuests", {this, &Greeting::Welcome});
    After(2, {this, &Greeting::Count});
  }
  void Count() { ++heard; }
  void Welcome(ScriptTable data) { guests = data.Get<int>("Count"); }

  int heard = 0;
  int guests = 0;
};
