#pragma once
#include "framework/MarlowGameEvent.h"

/// A level's boards are built and it is about to start.
class GameStartEvent : public MarlowFramework::MarlowGameEvent {
 public:
  PROPERTY static GameStartEvent Event() { return {}; }
};

/// A level that had run out of moves goes on with more.
class GameRestartEvent : public MarlowFramework::MarlowGameEvent {};
