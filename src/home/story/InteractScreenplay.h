#pragma once

/// A screenplay that can start when the player taps a facility. `State` limits it to repaired (New) or broken (Trash)
/// facilities.
class InteractScreenplay {
 public:
  enum class TriggerState { All, New, Trash };

  std::string ScreenplayName;
  TriggerState State = TriggerState::All;
  bool IsTemporary = false;
};
