#include "puzzle/play/run/LevelEvents.h"

const GameSwitchFailEvent GameSwitchFailEvent::Event{};
const GameEndEvent GameEndEvent::WinEvent(true);
const GameEndEvent GameEndEvent::FailEvent(false);

PuzzleGameMainEvent PuzzleGameMainEvent::CreateEvent(GameEventType type) {
  PuzzleGameMainEvent e;
  e.EventType = type;
  return e;
}
