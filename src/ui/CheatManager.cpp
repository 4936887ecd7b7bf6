#include "ui/CheatManager.h"

Ref<CheatTask> CheatTask::AppendButton(const std::string& pTitle, Callback<void(Ref<CheatTask>)> action) {
  _buttons.push_back({pTitle, std::move(action)});
  return this;
}

Ref<CheatTask> CheatManager::AddMainTask(const std::string& title) {
  std::unique_ptr<CheatTask>& task = _tasks[title];
  if (!task) task = std::make_unique<CheatTask>();
  return task.get();
}
