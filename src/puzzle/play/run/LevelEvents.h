#pragma once
#include "engine/core/Link.h"
#include "framework/MarlowGameEvent.h"

class PuzzleNodeInstance;

enum class GameEventType { GAME_START_OVER, GAME_END_OVER, GAME_COMPLETE_VIEW_SHOW_OVER, GAME_DESTORY };

/// Raised when the scene has finished a step for which the level waits, for example the opening animation. Also raised
/// when the scene is being destroyed.
class PuzzleGameMainEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static PuzzleGameMainEvent CreateEvent(GameEventType type);

  GameEventType EventType{};
};

/// The player makes a move that pops something. Raised while the board is still in the state before the move. Both
/// values are cell indices, and are equal for a double tap.
class GameClickTesselEvent : public MarlowFramework::MarlowGameEvent {
 public:
  GameClickTesselEvent() = default;
  GameClickTesselEvent(int from, int to) : switchFrom(from), switchTo(to) {}

  int switchFrom = 0;
  int switchTo = 0;
};

/// A swap without a match has been reversed, or a ForceSwitchCommand was refused.
class GameSwitchFailEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static const GameSwitchFailEvent Event;
};

/// The board has come to rest and waits for the player's move.
class GameIdleEvent : public MarlowFramework::MarlowGameEvent {};

class GameEndEvent : public MarlowFramework::MarlowGameEvent {
 public:
  static const GameEndEvent WinEvent;
  static const GameEndEvent FailEvent;

  explicit GameEndEvent(bool isWin = false) : IsWin(isWin) {}

  bool IsWin;
};

/// The level is being destroyed.
class GameStopEvent : public MarlowFramework::MarlowGameEvent {};

/// Raised when a pop group collects its first piece for a target. `currentCollectCount` is the number of groups that
/// have done this in the current turn.
class GeneralCollectCountIncreaseEvent : public MarlowFramework::MarlowGameEvent {
 public:
  Link<PuzzleNodeInstance> triggerNode;
  int currentCollectCount = 0;
};
