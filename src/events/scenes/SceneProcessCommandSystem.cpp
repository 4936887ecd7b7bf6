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
  // Keeps the command alive: Execute() may add other commands, and _currentCommand may change while this one is still
  // running.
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
