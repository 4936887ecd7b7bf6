#include "events/trip/HawaiiTripCommandSystem.h"

void HawaiiTripCommandSystem::Add(Shared<HawaiiTripCommand> command) {
  if (command) Add(Commands{std::move(command)});
}

void HawaiiTripCommandSystem::Add(const Commands& commands) {
  for (const auto& command : commands) CommandsQueue.Enqueue(command);
  SwitchOn();
}

void HawaiiTripCommandSystem::AddAtSlowStart(const Commands& commands) {
  SlowStartCommands.insert(SlowStartCommands.end(), commands.begin(), commands.end());
  SwitchOn();
}

void HawaiiTripCommandSystem::SwitchOn() {
  if (currentCommand || CommandsQueue.Empty() || !(CommandsQueue.Peek()->IsFast || _allowSlow)) return;
  currentCommand = CommandsQueue.Dequeue();
  const auto running = currentCommand;  // keeps it alive: Execute() may end the scene, which removes all commands
  try {
    running->Execute();
  } catch (...) {
    ReportCurrentException(running->CID());
    running->SetCommandFinished(true);  // skip the failed command and continue with the next one
  }
}

void HawaiiTripCommandSystem::OnUpdate() {
  processCommCount = 0;
  while (currentCommand && currentCommand->CommandFinished() && processCommCount < MaxCommandPerFrame) {
    ++processCommCount;
    HistoryCommands.push_back(std::exchange(currentCommand, nullptr));
    SwitchOn();
  }
}

void HawaiiTripCommandSystem::SlowStart() {
  Commands all = std::exchange(SlowStartCommands, {});
  all.insert(all.end(), CommandsQueue.begin(), CommandsQueue.end());
  CommandsQueue.Clear();
  _allowSlow = true;
  Add(all);
}

void HawaiiTripCommandSystem::SkipQueuedAnimations() {
  for (const auto& command : CommandsQueue) command->SkipAnimationWhenStarted();
}

void HawaiiTripCommandSystem::ExecuteUntilNextFrame() { processCommCount = MaxCommandPerFrame; }

void HawaiiTripCommandSystem::OnDisable() {
  currentCommand = nullptr;
  CommandsQueue.Clear();
  _allowSlow = false;
}

std::string HawaiiTripCommandSystem::Zip(const Commands&) const { throw std::logic_error("not implemented"); }

HawaiiTripCommandSystem::Commands HawaiiTripCommandSystem::Unzip(const std::string&) const {
  throw std::logic_error("not implemented");
}

std::string HawaiiTripCommandSystem::ZipCurrentHistory() const { return Zip(HistoryCommands); }

void HawaiiTripCommandSystem::UnzipAndLoad(const std::string& text) {
  CommandsQueue.Clear();
  HistoryCommands.clear();
  Add(Unzip(text));
}
