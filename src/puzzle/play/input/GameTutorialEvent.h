#pragma once
#include "framework/MarlowGameEvent.h"

enum class TutorialEventEnum {
  GameStart,
  EnterConstructGame,
  EnterPuzzleGame,
  OnSwitchToBoard,
  TutorialStart,
  TutorialFinished,
  ActionFinished,
  ScreenPlayFinished,
  ComicFinished,
  PopHappend,
  WinPuzzleGame,
  PuzzleIdle,
  FinishDayPuzzleObtained,
  SelectNode,
  UserPuzzlePowerDone,
  ScreenplayNotifyTutorialContinue,
  ActivityPlayFirstStartPlotDone
};

class GameTutorialEvent : public MarlowFramework::MarlowGameEvent {
 public:
  explicit GameTutorialEvent(TutorialEventEnum type = TutorialEventEnum::GameStart) : TutorialEventType(type) {}

  /// Raises the event as a GameTutorialEvent, even if the object belongs to a derived class. So a single listener
  /// receives all tutorial events.
  void Raise() const;

  TutorialEventEnum TutorialEventType;
};

class GameTutorialSelectNodeEvent : public GameTutorialEvent {
 public:
  static const GameTutorialSelectNodeEvent Event;

  GameTutorialSelectNodeEvent() : GameTutorialEvent(TutorialEventEnum::SelectNode) {}
};

class GameTutorialUserPowerDoneEvent : public GameTutorialEvent {
 public:
  static const GameTutorialUserPowerDoneEvent Event;

  GameTutorialUserPowerDoneEvent() : GameTutorialEvent(TutorialEventEnum::UserPuzzlePowerDone) {}
};

class GameTutorialPopEvent : public GameTutorialEvent {
 public:
  static const GameTutorialPopEvent Instance;

  GameTutorialPopEvent() : GameTutorialEvent(TutorialEventEnum::PopHappend) {}
};

class GameTutorialIdleEvent : public GameTutorialEvent {
 public:
  static const GameTutorialIdleEvent Instance;

  GameTutorialIdleEvent() : GameTutorialEvent(TutorialEventEnum::PuzzleIdle) {}
};

class GameTutorialSwitchBoardEvent : public GameTutorialEvent {
 public:
  GameTutorialSwitchBoardEvent(int levelId, int boardId)
      : GameTutorialEvent(TutorialEventEnum::OnSwitchToBoard), LevelID(levelId), BoardID(boardId) {}

  int LevelID;
  int BoardID;
};

class GameTutorialStartEvent : public GameTutorialEvent {
 public:
  explicit GameTutorialStartEvent(int tutorialId)
      : GameTutorialEvent(TutorialEventEnum::TutorialStart), TutorialID(tutorialId) {}

  int TutorialID;
};

class GameTutorialFinishEvent : public GameTutorialEvent {
 public:
  /// Creates the event, and reports to analytics that the tutorial is finished.
  explicit GameTutorialFinishEvent(int tutorialId);

  int TutorialID;
};

class GameTutorialActionFinishEvent : public GameTutorialEvent {
 public:
  GameTutorialActionFinishEvent(int tutorialId, int actionId)
      : GameTutorialEvent(TutorialEventEnum::ActionFinished), TutorialID(tutorialId), ActionID(actionId) {}

  int TutorialID;
  int ActionID;
};

class GameScreenPlayFinishedEvent : public GameTutorialEvent {
 public:
  explicit GameScreenPlayFinishedEvent(std::string name = "")
      : GameTutorialEvent(TutorialEventEnum::ScreenPlayFinished), screenPlayName(std::move(name)) {}

  std::string screenPlayName;
};

class GameComicFinishedEvent : public GameTutorialEvent {
 public:
  explicit GameComicFinishedEvent(std::string name = "")
      : GameTutorialEvent(TutorialEventEnum::ComicFinished), comicName(std::move(name)) {}

  std::string comicName;
};

class GameTutorialFinishDayPuzzleObtainedEvent : public GameTutorialEvent {
 public:
  explicit GameTutorialFinishDayPuzzleObtainedEvent(std::string dayId)
      : GameTutorialEvent(TutorialEventEnum::FinishDayPuzzleObtained), dayID(std::move(dayId)) {}

  static void SendEvent(const std::string& dayId);

  std::string dayID;
};

class GameTutorialActivityPlayFirstStartPlotDoneEvent : public GameTutorialEvent {
 public:
  explicit GameTutorialActivityPlayFirstStartPlotDoneEvent(std::string activityId)
      : GameTutorialEvent(TutorialEventEnum::ActivityPlayFirstStartPlotDone), ActivityId(std::move(activityId)) {}

  std::string ActivityId;
};
