#pragma once
#include "events/scenes/ProcessCommand.h"

/// A change of the trip's map.
class HawaiiTripCommand : public ProcessCommand {
 public:
  explicit HawaiiTripCommand(bool isFast) : IsFast(isFast) {}
  void Undo() override;
  /// What kind it is.
  PROPERTY virtual std::string CID() const = 0;
  /// The player has seen enough, before it begins.
  virtual void Hurry() { IsFast = true; }

  bool IsFast;  // shows the end at once, also behind the curtain

 protected:
  void Finish() { SetCommandFinished(true); }
  /// For whoever it hands its work to.
  Callback<void()> WhenDone() { return {this, &HawaiiTripCommand::Finish}; }
};
