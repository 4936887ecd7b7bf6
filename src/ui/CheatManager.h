#pragma once
#include "framework/SimpleSingleton.h"

/// One titled row of debug controls.
class CheatTask : public Tracked {
 public:
  struct CheatButton {
    std::string Title;
    Callback<void(Ref<CheatTask>)> OnCallBack;
  };

  Ref<CheatTask> AppendButton(const std::string& pTitle, Callback<void(Ref<CheatTask>)> action);
  // TODO: the debug panel shows labels, and reads them anew.
  Ref<CheatTask> AppendLabel(Callback<std::string()>) { return this; }
  // TODO: the debug panel shows lists to choose from; the action gets the place of the choice.
  Ref<CheatTask> AppendDropDown(Callback<std::vector<std::string>()>, Callback<std::string()>, Callback<void(int)>) {
    return this;
  }
  void RefreshControl() {}
  const std::vector<CheatButton>& Buttons() const { return _buttons; }

 private:
  std::vector<CheatButton> _buttons;
};

/// The registry of debug tools.
// TODO: the debug panel will show them.
class CheatManager : public SimpleSingleton<CheatManager> {
 public:
  /// The same title gives the same task.
  Ref<CheatTask> AddMainTask(const std::string& title);
  void CloseWindow(const std::string&) {}  // TODO: with the debug panel.

 private:
  Table<std::string, std::unique_ptr<CheatTask>> _tasks;
};
