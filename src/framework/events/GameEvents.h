#pragma once
#include "framework/MarlowGameEvent.h"

/// Raised when the boards of a level are built, just before play starts.
class GameStartEvent : public MarlowFramework::MarlowGameEvent {
 public:
  PROPERTY static GameStartEvent Event() { return {}; }
};

/// Raised when a level that had run out of moves continues with extra moves.
class GameRestartEvent : public MarlowFramework::MarlowGameEvent {};
