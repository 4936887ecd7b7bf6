#include "events/scenes/SceneProcessCommandSystem.h"

void SceneProcessCommandSystem::Add(Shared<ProcessCommand> command) {
  if (command) Add(std::vector{std::move(command)});
}

void SceneProcessCommandSystem::Add(const std::vector<Shared<ProcessCommand>>& commands) {
  for (const auto& command : commands)
    if (command) _commandsQueue.Enqueue(command);
  SwitchOn();
  OnUpdate();
}

void SceneProcessCommandSystem::SwitchOn() {
  if (_currentCommand || _commandsQueue.Empty()) return;
  _currentCommand = _commandsQueue.Dequeue();
  // Keeps the command alive until Execute() returns. Execute() may add other commands, and these may replace
  // _currentCommand.
  const auto keep = _currentCommand;
  keep->Execute();
}

void SceneProcessCommandSystem::OnUpdate() {
  _processCommCount = 0;
  while (_currentCommand && _currentCommand->CommandFinished() && _processCommCount < MaxCommandPerFrame) {
    ++_processCommCount;
    _currentCommand = nullptr;
    SwitchOn();
  }
}

void SceneProcessCommandSystem::ExecuteUntilNextFrame() { _processCommCount = MaxCommandPerFrame; }

void SceneProcessCommandSystem::OnDisable() {
  _currentCommand = nullptr;
  _commandsQueue.Clear();
}
