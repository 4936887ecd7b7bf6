#pragma once

/// A screenplay that a tap on a facility may start.
class InteractScreenplay {
 public:
  enum class TriggerState { All, New, Trash };

  std::string ScreenplayName;
  TriggerState State = TriggerState::All;
  bool IsTemporary = false;
};
