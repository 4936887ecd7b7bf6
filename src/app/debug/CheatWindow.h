#pragma once
#include "app/debug/CheatTask.h"
#include "framework/collections/MultiKeyDictionary.h"

/// The rows of a debug window. They are grouped by category, in the order in which they were added.
class CheatWindow : public Tracked {
 public:
  using Tasks = Table<std::string, std::unique_ptr<CheatTask>>;

  explicit CheatWindow(std::string name) : Name(std::move(name)) {}
  /// Adds a row. `title` is "Category/Title" or only "Title". If this row exists already, returns the existing one.
  Ref<CheatTask> AddTask(const std::string& title);
  std::vector<std::string> GetCategory() const;
  /// Returns null if the category doesn't exist.
  const Tasks* GetCategoryContent(const std::string& category) const;
  void RefreshControl(const std::string& category);
  void ClearTask() { _taskDict.Clear(); }
  void Close();

  const std::string Name;

 private:
  MultiKeyDictionary<std::string, std::string, std::unique_ptr<CheatTask>> _taskDict;
};
