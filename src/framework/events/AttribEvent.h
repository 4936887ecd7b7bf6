#pragma once
#include "framework/MarlowGameEvent.h"

enum class AttribType {
  Unknown,
  Level,
  Star,
  RegDays,
  Rocket,
  Hawaii,
  Disc,
  ChapDay,
  JustConf,
  QuestFin,
  Drives,   // 1 if the player has ever driven to the sea, else 0
  Undecked  // how many decorations of the Lunar Festival event the player hasn't bought
};

/// Raised when a value changes that the goals of live events depend on.
class AttribEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static AttribEvent CreateEvent(AttribType type, int64_t currentValue, int64_t changeValue) {
    AttribEvent event;
    event.Type = type;
    event.CurrentValue = currentValue;
    event.ChangeValue = changeValue;
    return event;
  }

  AttribType Type = AttribType::Unknown;
  int64_t CurrentValue = 0;
  int64_t ChangeValue = 0;
};
