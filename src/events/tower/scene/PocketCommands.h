// The commands that open the tower's scene.
#pragma once
#include "events/scenes/ProcessCommand.h"

/// Base class. These commands can't be undone: Undo() throws.
class PocketCommand : public ProcessCommand {
 public:
  void Undo() override;
};

class PocketMoveToFloorCommand : public PocketCommand {
 public:
  explicit PocketMoveToFloorCommand(int floorIndex) : _floorIndex(floorIndex) {}
  void Execute() override;

 private:
  int _floorIndex;
};

class PocketScrollToFloorCommand : public PocketCommand {
 public:
  PocketScrollToFloorCommand(int floorIndex, float time) : _floorIndex(floorIndex), _time(time) {}
  void Execute() override;

 private:
  void EndAction();

  int _floorIndex;
  float _time;
};

class PocketTitleShowCommand : public PocketCommand {
 public:
  explicit PocketTitleShowCommand(bool isShow) : _isShow(isShow) {}
  void Execute() override;

 private:
  bool _isShow;
};

/// Hides the status bar, or shows it again.
class PocketUiLockCommand : public PocketCommand {
 public:
  explicit PocketUiLockCommand(bool isLock) : _isLock(isLock) {}
  void Execute() override;

 private:
  bool _isLock;
};

/// Waits until the curtain between the scenes has disappeared.
class PocketWaitUntilMubuUp : public PocketCommand {
 public:
  void Execute() override {}
  bool CommandFinished() const override;
  void SetCommandFinished(bool) override {}
};

/// Does nothing. Scripts can override Execute() to run the tutorial `TutorialName`.
class PocketSceneTutorial : public PocketCommand {
 public:
  explicit PocketSceneTutorial(std::string tutorialName) : _tutorialName(std::move(tutorialName)) {}
  void Execute() override;
  PROPERTY const std::string& TutorialName() const { return _tutorialName; }

 private:
  std::string _tutorialName;
};
