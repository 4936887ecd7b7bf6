#pragma once
#include "events/scenes/ProcessCommand.h"

/// Runs the commands of a scene one after another. The owner must call OnUpdate() every frame, and OnDisable() when the
/// scene ends.
class SceneProcessCommandSystem : public Tracked {
 public:
  /// Adds a command to the queue. If no other command is running, it starts at once.
  void Add(Shared<ProcessCommand> command);
  void Add(const std::vector<Shared<ProcessCommand>>& commands);
  /// Starts the next command, if none is running.
  void SwitchOn();
  void OnUpdate();
  /// Call this in a command's Execute() to delay the next command to a later frame, even if the current command
  /// finishes at once.
  void ExecuteUntilNextFrame();
  /// Removes all commands, without calling Undo().
  void OnDisable();

  static constexpr int MaxCommandPerFrame = 100;

 private:
  int _processCommCount = 0;  // number of commands finished in this frame
  Queue<Shared<ProcessCommand>> _commandsQueue;
  Shared<ProcessCommand> _currentCommand;
};
