// What a running level tells on the event bus.
#pragma once
#include "engine/core/Link.h"
#include "framework/MarlowGameEvent.h"

class PuzzleNodeInstance;

enum class GameEventType { GAME_START_OVER, GAME_END_OVER, GAME_COMPLETE_VIEW_SHOW_OVER, GAME_DESTORY };

/// The scene has finished something that the level waits for.
class PuzzleGameMainEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static PuzzleGameMainEvent CreateEvent(GameEventType type);

  GameEventType EventType{};
};

/// A move that pops, by the indices of its cells; a double tap names one twice. The board still looks as before it.
class GameClickTesselEvent : public MarlowFramework::MarlowGameEvent {
 public:
  GameClickTesselEvent() = default;
  GameClickTesselEvent(int from, int to) : switchFrom(from), switchTo(to) {}

  int switchFrom = 0;
  int switchTo = 0;
};

/// A swap went back, or one that was ordered from outside was refused.
class GameSwitchFailEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static const GameSwitchFailEvent Event;
};

/// The board waits for the player.
class GameIdleEvent : public MarlowFramework::MarlowGameEvent {};

class GameEndEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static const GameEndEvent WinEvent;
  static const GameEndEvent FailEvent;

  explicit GameEndEvent(bool isWin = false) : IsWin(isWin) {}

  bool IsWin;
};

/// The level is being torn down.
class GameStopEvent : public MarlowFramework::MarlowGameEvent {};

/// One more pop group of this turn has collected something.
class GeneralCollectCountIncreaseEvent : public MarlowFramework::MarlowGameEvent {
 public:
  Link<PuzzleNodeInstance> triggerNode;
  int currentCollectCount = 0;
};
