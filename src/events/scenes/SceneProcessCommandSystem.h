#pragma once
#include "events/scenes/ProcessCommand.h"

/// Runs a scene's commands one after another. Its owner calls OnUpdate every frame, and OnDisable when the scene ends.
class SceneProcessCommandSystem : public Tracked {
 public:
  /// When nothing runs, it begins at once.
  void Add(Shared<ProcessCommand> command);
  void Add(const std::vector<Shared<ProcessCommand>>& commands);
  /// Begins the next one, if none is under way.
  void SwitchOn();
  void OnUpdate();
  /// For a command's Execute: even if it is finished at once, the next one begins in a later frame.
  void ExecuteUntilNextFrame();
  /// Forgets all of them. Nothing is undone.
  void OnDisable();

  static constexpr int MaxCommandPerFrame = 100;

 private:
  int _processCommCount = 0;  // finished in this frame
  Queue<Shared<ProcessCommand>> _commandsQueue;
  Shared<ProcessCommand> _currentCommand;
};
