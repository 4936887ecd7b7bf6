#pragma once
#include "framework/MarlowGameEvent.h"

enum class GameEventType { GAME_START_OVER, GAME_END_OVER, GAME_COMPLETE_VIEW_SHOW_OVER, GAME_DESTORY };

// TODO: the puzzle scene raises it.
class PuzzleGameMainEvent : public MarlowFramework::MarlowGameEvent {
 public:
  GameEventType EventType{};
};
