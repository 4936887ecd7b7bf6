#pragma once
#include "events/trip/HawaiiTripCommand.h"

/// Delays the next command until the next fixed step.
class NextFrameEmptyCommand : public HawaiiTripCommand {
 public:
  NextFrameEmptyCommand() : HawaiiTripCommand(true) {}
  void Execute() override;
  std::string CID() const override { return "NextFrameEmptyCommand"; }
};

class HideUICommand : public HawaiiTripCommand {
 public:
  HideUICommand(bool isHide, bool isFast) : HawaiiTripCommand(isFast), _isHide(isHide) {}
  void Execute() override;
  std::string CID() const override { return "HideUICommand"; }

 private:
  bool _isHide;
};

class PlayStoryCommand : public HawaiiTripCommand {
 public:
  PlayStoryCommand(std::string story, bool isFast) : HawaiiTripCommand(isFast), _story(std::move(story)) {}
  void Execute() override;
  std::string CID() const override { return "PlayStoryCommand"; }
  void SkipAnimationWhenStarted() override {}  // never skipped: the player turns the pages of a story

 private:
  std::string _story;
};

/// Base class of the commands below. Each one changes one object of the map, and is finished at once if that object
/// doesn't exist.
class NumberedTripCommand : public HawaiiTripCommand {
 protected:
  NumberedTripCommand(int number, bool isFast) : HawaiiTripCommand(isFast), _number(number) {}
  const int _number;
};

class UnlockZoneCommand : public NumberedTripCommand {
 public:
  UnlockZoneCommand(int zoneID, bool isFast) : NumberedTripCommand(zoneID, isFast) {}
  void Execute() override;
  std::string CID() const override { return "UnlockZoneCommand"; }
};

class UnlockElementsCommand : public NumberedTripCommand {
 public:
  UnlockElementsCommand(int eleID, bool isFast) : NumberedTripCommand(eleID, isFast) {}
  void Execute() override;
  std::string CID() const override { return "UnlockElementsCommand"; }
};

/// Opens a stage, and finishes the stage before it.
class UnlockStageCommand : public NumberedTripCommand {
 public:
  UnlockStageCommand(int stageIndex, bool isFast) : NumberedTripCommand(stageIndex, isFast) {}
  void Execute() override;
  std::string CID() const override { return "UnlockStageCommand"; }
};

class AppearStageCommand : public NumberedTripCommand {
 public:
  AppearStageCommand(int stageIndex, bool isFast) : NumberedTripCommand(stageIndex, isFast) {}
  void Execute() override;
  std::string CID() const override { return "AppearStageCommand"; }
};

class AppearBonusCommand : public NumberedTripCommand {
 public:
  AppearBonusCommand(int stageIndex, bool isFast) : NumberedTripCommand(stageIndex, isFast) {}
  void Execute() override;
  std::string CID() const override { return "AppearBonusCommand"; }
};

class GetBonusCommand : public NumberedTripCommand {
 public:
  GetBonusCommand(int stageIndex, bool isFast) : NumberedTripCommand(stageIndex, isFast) {}
  void Execute() override;
  std::string CID() const override { return "GetBonusCommand"; }
};

/// Moves the car to a bonus.
/// - `isFast` is false: the car drives, and the next command waits until it arrives.
/// - `isFast` is true: the next command runs at once. The car jumps to its target or, if `isPlayTogether` is true,
///   drives there meanwhile.
class MoveCarToBonusCommand : public NumberedTripCommand {
 public:
  MoveCarToBonusCommand(int bonusNodeId, bool isFast, bool isPlayTogether)
      : NumberedTripCommand(bonusNodeId, isFast), _isPlayTogether(isPlayTogether) {}
  void Execute() override;
  std::string CID() const override { return "MoveCarToBonusCommand"; }

 private:
  bool _isPlayTogether;
};

class MoveCarCommand : public NumberedTripCommand {
 public:
  MoveCarCommand(int stageIndex, bool isFast, bool isPlayTogether)
      : NumberedTripCommand(stageIndex, isFast), _isPlayTogether(isPlayTogether) {}
  void Execute() override;
  std::string CID() const override { return "MoveCarCommand"; }

 private:
  bool _isPlayTogether;
};

class CarMovingSayCommand : public NumberedTripCommand {
 public:
  CarMovingSayCommand(int stageIndex, bool isFast) : NumberedTripCommand(stageIndex, isFast) {}
  void Execute() override;
  std::string CID() const override { return "CarMovingSayCommand"; }
};
