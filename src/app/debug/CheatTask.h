#pragma once
#include "app/debug/CheatObject.h"

class CheatWindow;

/// A row of debug controls with a title. Each Append function adds a control at the end of the row.
class CheatTask : public Tracked {
 public:
  explicit CheatTask(std::string title) : _title(std::move(title)) {}
  const std::string& Title() const { return _title; }

  void AddCheatObject(std::unique_ptr<CheatObject> control);
  Ref<CheatTask> AppendLabel(Callback<std::string()> onInit);
  Ref<CheatTask> AppendLabel(const std::string& text);
  Ref<CheatTask> AppendInput(Callback<std::string()> onInit, Callback<void(std::string)> onApply,
                             bool isApplyWithClose = false);
  Ref<CheatTask> AppendButton(const std::string& pTitle, Callback<void(Ref<CheatTask>)> action);
  Ref<CheatTask> AppendDropDown(Callback<std::vector<std::string>()> onListInit,
                                Callback<std::string()> onCurrentSelection, Callback<void(int)> onValueChange);
  Ref<CheatTask> AppendToggle(const std::string& pTitle, Callback<bool()> onInit, Callback<void(bool)> onValueChange);
  Ref<CheatTask> AppendSlider(int min, int max, Callback<float()> onInit, Callback<void(int)> onApply,
                              bool isApplyWithClose = false);
  Ref<CheatTask> AppendSlider(float min, float max, Callback<float()> onInit, Callback<void(float)> onApply,
                              bool isApplyWithClose = false);
  void RefreshControl();

  Ref<CheatWindow> ParentWindow;
  std::vector<std::unique_ptr<CheatObject>> CheatObjList;

 private:
  Ref<CheatTask> AppendApplyButton(Callback<void()> apply, bool isApplyWithClose);

  std::string _title;
};
