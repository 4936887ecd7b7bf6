#pragma once

/// The winning streak that gathers energy.
class ShurikenActivity {
 public:
  // TODO: its figures while it is open
  static int GetCurrentStage() { return -1; }
  static int GetCurrentShurikenTimes() { return -1; }
};
