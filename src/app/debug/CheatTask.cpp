#include "app/debug/CheatTask.h"

#include "app/debug/CheatControls.h"
#include "app/debug/CheatWindow.h"
#include "home/scene/ConstructUtility.h"

void CheatTask::AddCheatObject(std::unique_ptr<CheatObject> control) {
  control->Task = this;
  CheatObjList.push_back(std::move(control));
}

Ref<CheatTask> CheatTask::AppendLabel(Callback<std::string()> onInit) {
  if (onInit)
    AddCheatObject(std::make_unique<CheatLabel>(std::move(onInit)));
  else
    ConstructUtility::Error("CheatManager", "AppendLabel Failed");
  return this;
}

Ref<CheatTask> CheatTask::AppendLabel(const std::string& text) {
  return AppendLabel(Callback<std::string()>([text] { return text; }));
}

Ref<CheatTask> CheatTask::AppendInput(Callback<std::string()> onInit, Callback<void(std::string)> onApply,
                                      bool isApplyWithClose) {
  if (!onInit || !onApply) {
    ConstructUtility::Error("CheatManager", "AppendInput Failed");
    return this;
  }
  auto input = std::make_unique<CheatInput>(std::move(onInit));
  Ref<CheatInput> field = input.get();
  AddCheatObject(std::move(input));
  return AppendApplyButton([field, onApply] { onApply(field->Typed()); }, isApplyWithClose);
}

Ref<CheatTask> CheatTask::AppendButton(const std::string& pTitle, Callback<void(Ref<CheatTask>)> action) {
  AddCheatObject(std::make_unique<CheatButton>(pTitle, std::move(action)));
  return this;
}

Ref<CheatTask> CheatTask::AppendDropDown(Callback<std::vector<std::string>()> onListInit,
                                         Callback<std::string()> onCurrentSelection,
                                         Callback<void(int)> onValueChange) {
  AddCheatObject(
      std::make_unique<CheatDropDown>(std::move(onListInit), std::move(onCurrentSelection), std::move(onValueChange)));
  return this;
}

Ref<CheatTask> CheatTask::AppendToggle(const std::string& pTitle, Callback<bool()> onInit,
                                       Callback<void(bool)> onValueChange) {
  AddCheatObject(std::make_unique<CheatToggle>(pTitle, std::move(onInit), std::move(onValueChange)));
  return this;
}

Ref<CheatTask> CheatTask::AppendSlider(int min, int max, Callback<float()> onInit, Callback<void(int)> onApply,
                                       bool isApplyWithClose) {
  auto slider = std::make_unique<CheatSlider>(min, max, true, std::move(onInit));
  Ref<CheatSlider> place = slider.get();
  AddCheatObject(std::move(slider));
  return AppendApplyButton([place, onApply] { onApply(static_cast<int>(place->Value)); }, isApplyWithClose);
}

Ref<CheatTask> CheatTask::AppendSlider(float min, float max, Callback<float()> onInit, Callback<void(float)> onApply,
                                       bool isApplyWithClose) {
  auto slider = std::make_unique<CheatSlider>(min, max, false, std::move(onInit));
  Ref<CheatSlider> place = slider.get();
  AddCheatObject(std::move(slider));
  return AppendApplyButton([place, onApply] { onApply(place->Value); }, isApplyWithClose);
}

Ref<CheatTask> CheatTask::AppendApplyButton(Callback<void()> apply, bool isApplyWithClose) {
  return AppendButton(isApplyWithClose ? "Apply&Close" : "Apply", [apply, isApplyWithClose](Ref<CheatTask> task) {
    apply();
    if (isApplyWithClose) task->ParentWindow->Close();
  });
}

void CheatTask::RefreshControl() {
  for (auto& control : CheatObjList) control->RefreshControl();
}
