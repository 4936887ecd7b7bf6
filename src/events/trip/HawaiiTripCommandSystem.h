#pragma once
#include "events/trip/HawaiiTripCommand.h"
#include "framework/SimpleSingleton.h"

/// Runs the commands of the trip's map one after another. Commands with animations wait until the curtain between the
/// scenes has disappeared.
class HawaiiTripCommandSystem : public SimpleSingleton<HawaiiTripCommandSystem> {
 public:
  using Commands = std::vector<Shared<HawaiiTripCommand>>;
  static constexpr int MaxCommandPerFrame = 100;

  void Add(Shared<HawaiiTripCommand> command);
  void Add(const Commands& commands);
  /// Adds commands that run before all others when the curtain between the scenes has disappeared.
  void AddAtSlowStart(const Commands& commands);
  /// Starts the next command, unless another one is running or it must wait for the curtain between the scenes.
  void SwitchOn();
  /// Called in every fixed step.
  void OnUpdate();
  /// Called when the curtain between the scenes has opened. Starts the commands with animations.
  void SlowStart();
  /// Skips the animations of all commands that have not started yet.
  void SkipQueuedAnimations();
  /// Called by a command's Execute() to delay the next command until the next fixed step.
  void ExecuteUntilNextFrame();
  /// Called when the map is closed. Removes the current command and all waiting ones.
  void OnDisable();
  PROPERTY bool AllowSlow() const { return _allowSlow; }
  void SetAllowSlow(bool value) { _allowSlow = value; }

  // Not implemented: these functions throw, because there is no text format for commands yet.
  std::string Zip(const Commands& commands) const;
  Commands Unzip(const std::string& text) const;
  std::string ZipCurrentHistory() const;
  void UnzipAndLoad(const std::string& text);

  int processCommCount = 0;  // commands that were finished in this fixed step
  Queue<Shared<HawaiiTripCommand>> CommandsQueue;
  Commands SlowStartCommands;
  Commands HistoryCommands;
  Shared<HawaiiTripCommand> currentCommand;

 private:
  bool _allowSlow = false;
};
