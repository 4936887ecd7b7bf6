#pragma once
#include "ui/debug/commands/GoldenFingerManager.h"

/// Edits one parameter, with a field, a list or a slider.
class GFParameterEditControl : public Component {
 public:
  void ShowWithParameterInfo(GoldenFingerManager::ParameterInfo& info);
  void InitEditorInputField();
  void InitEditorDropdown();
  void InitEditorSlider();
  void OnSliderValueChanged(float value);
  void OnDropdownValueChanged(int value);
  void OnInputFieldEditEnd(const std::string& value);
  void OnApplyButtonClicked();
  void OnCancelButtonClicked();
  void Apply();
  void ApplyFromInputField();
  void ApplyFromDropdown();
  void ApplyFromSlider();
  void DoCloseEditPanel();

  Ref<GoldenFingerManager> GFManager;
  Ref<SceneObject> slider;
  Ref<SceneObject> dropDown;
  Ref<SceneObject> inputField;
  Ref<SceneObject> currentEditor;
  float sliderValue = 0;
  int dropDownIndex = 0;
  std::string inputFieldText;

 private:
  /// The parameter's component of that class.
  template <class T>
  Ref<T> Rule() const {
    return paramInfo->valueRestriction->Get<T>();
  }

  Ref<GoldenFingerManager::ParameterInfo> paramInfo;  // while it is open
};
