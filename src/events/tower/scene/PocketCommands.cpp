/*
 * Turns calls to the tower's scene into commands for a queue. Most of them finish within
 * Execute(). Scrolling finishes when the scene calls the end action, and the wait for the curtain
 * has no state of its own: it asks the scene at every check.
 */
#include "events/tower/scene/PocketCommands.h"

#include "events/tower/PocketBuildingSceneLocator.h"

namespace {

IPocketBuildingScene& BuildingScene() { return PocketBuildingSceneLocator::GetService(); }

}  // namespace

void PocketCommand::Undo() { throw std::logic_error("a step in the tower cannot be undone"); }

void PocketMoveToFloorCommand::Execute() {
  BuildingScene().MoveToFloor(_floorIndex);
  SetCommandFinished(true);
}

void PocketScrollToFloorCommand::Execute() {
  BuildingScene().ScrollToFloor(_floorIndex, _time, {this, &PocketScrollToFloorCommand::EndAction});
  if (_time <= 0) EndAction();  // a jump never calls the end action
}

void PocketScrollToFloorCommand::EndAction() { SetCommandFinished(true); }

void PocketTitleShowCommand::Execute() {
  BuildingScene().ShowTitle(_isShow);
  SetCommandFinished(true);
}

void PocketUiLockCommand::Execute() {
  BuildingScene().SetUiLock(_isLock);
  SetCommandFinished(true);
}

bool PocketWaitUntilMubuUp::CommandFinished() const { return BuildingScene().IsMubuUp(); }

// Finishes at once, so that the opening goes on to the unlock of the status bar.
void PocketSceneTutorial::Execute() { SetCommandFinished(true); }
