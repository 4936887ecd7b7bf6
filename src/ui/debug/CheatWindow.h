#pragma once
#include "framework/collections/MultiKeyDictionary.h"
#include "ui/debug/CheatTask.h"

/// The rows of one debug window by category, in the order in which they came.
class CheatWindow : public Tracked {
 public:
  using Tasks = Table<std::string, std::unique_ptr<CheatTask>>;

  explicit CheatWindow(std::string name) : Name(std::move(name)) {}
  /// "Category/Title", or a title alone. The same one gives the same task.
  Ref<CheatTask> AddTask(const std::string& title);
  std::vector<std::string> GetCategory() const;
  /// None for a category that was never registered.
  const Tasks* GetCategoryContent(const std::string& category) const;
  void RefreshControl(const std::string& category);
  void ClearTask() { _taskDict.Clear(); }
  void Close();

  const std::string Name;

 private:
  MultiKeyDictionary<std::string, std::string, std::unique_ptr<CheatTask>> _taskDict;
};
