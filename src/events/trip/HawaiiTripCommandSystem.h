#pragma once
#include "events/trip/HawaiiTripCommand.h"
#include "framework/SimpleSingleton.h"

/// Runs the map's commands one after another. Slow ones wait until the curtain has gone.
class HawaiiTripCommandSystem : public SimpleSingleton<HawaiiTripCommandSystem> {
 public:
  using Commands = std::vector<Shared<HawaiiTripCommand>>;
  static constexpr int MaxCommandPerFrame = 100;

  void Add(Shared<HawaiiTripCommand> command);
  void Add(const Commands& commands);
  /// Before all others, once the curtain has gone.
  void AddAtSlowStart(const Commands& commands);
  /// Begins the next one, if none is under way and it may.
  void SwitchOn();
  /// Each fixed step.
  void OnUpdate();
  void SlowStart();
  /// All that is still to come.
  void Hurry();
  /// For a command's Execute: what follows begins with the next step.
  void ExecuteUntilNextFrame();
  /// The map goes, and what was still to come.
  void OnDisable();
  PROPERTY bool AllowSlow() const { return _allowSlow; }
  void SetAllowSlow(bool value) { _allowSlow = value; }

  // The text form of the history is not decided: these throw.
  std::string Zip(const Commands& commands) const;
  Commands Unzip(const std::string& text) const;
  std::string ZipCurrentHistory() const;
  void UnzipAndLoad(const std::string& text);

  int processCommCount = 0;  // finished in this step
  Queue<Shared<HawaiiTripCommand>> CommandsQueue;
  Commands SlowStartCommands;
  Commands HistoryCommands;
  Shared<HawaiiTripCommand> currentCommand;

 private:
  bool _allowSlow = false;
};
