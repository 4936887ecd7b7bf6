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
  Drives,   // to the sea: 0 until he has set out once
  Undecked  // things that the longest night sells and he has not bought
};

/// Something that goals count has changed.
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
