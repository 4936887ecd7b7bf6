#pragma once
#include "events/scenes/ProcessCommand.h"

/// One step in a sequence of changes to the trip's map.
class HawaiiTripCommand : public ProcessCommand {
 public:
  explicit HawaiiTripCommand(bool isFast) : IsFast(isFast) {}
  /// Always throws, because these commands can't be undone.
  void Undo() override;
  /// Name of the command's class, for logs.
  PROPERTY virtual std::string CID() const = 0;
  /// Called when the player wants to skip the opening, for each command that has not started yet.
  virtual void SkipAnimationWhenStarted() { IsFast = true; }

  /// If true, shows the result without an animation. Such commands also run while the curtain between the scenes is
  /// shut.
  bool IsFast;

 protected:
  void Finish() { SetCommandFinished(true); }
  /// Returns a callback that marks this command as finished.
  Callback<void()> FinishCallback() { return {this, &HawaiiTripCommand::Finish}; }
};
