#include "app/debug/CheatWindow.h"

#include "app/debug/CheatManager.h"
#include "engine/files/text/Text.h"

Ref<CheatTask> CheatWindow::AddTask(const std::string& title) {
  const std::vector<std::string> parts = Split(title, '/');
  const bool grouped = parts.size() >= 2;
  const std::string& own = grouped ? parts[1] : title;
  std::unique_ptr<CheatTask>& task = _taskDict[grouped ? parts[0] : "None"][own];
  if (!task) task = std::make_unique<CheatTask>(own);
  task->ParentWindow = this;
  return task.get();
}

std::vector<std::string> CheatWindow::GetCategory() const { return _taskDict.Keys(); }

const CheatWindow::Tasks* CheatWindow::GetCategoryContent(const std::string& category) const {
  return _taskDict.Find(category);
}

void CheatWindow::RefreshControl(const std::string& category) {
  if (const Tasks* tasks = GetCategoryContent(category))
    for (auto [title, task] : *tasks) task->RefreshControl();
}

void CheatWindow::Close() { CheatManager::Instance()->CloseWindow(Name); }
