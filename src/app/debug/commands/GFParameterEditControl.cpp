#include "app/debug/commands/GFParameterEditControl.h"

#include "app/debug/commands/GFParamToggleGroup.h"
#include "app/debug/commands/ValueRestrictions.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"

using ParamType = GoldenFingerManager::ParamType;
using ValueSource = GoldenFingerManager::ValueSource;

namespace {

template <class T>
std::vector<std::string> NamesOf(const std::vector<T>& pairs) {
  std::vector<std::string> names;
  for (const T& pair : pairs) names.push_back(pair.name);
  return names;
}

}  // namespace

void GFParameterEditControl::ShowWithParameterInfo(GoldenFingerManager::ParameterInfo& info) {
  DoCloseEditPanel();  // closes the editor if it is still open for another parameter
  paramInfo = &info;
  const ValueSource source = info.valueSource;
  currentEditor = source == ValueSource::InputField ? inputField : source == ValueSource::Dropdown ? dropDown : slider;
  Object()->SetActive(true);
  currentEditor->SetActive(true);
  if (source == ValueSource::InputField) InitEditorInputField();
  if (source == ValueSource::Dropdown) InitEditorDropdown();
  if (source == ValueSource::Slider) InitEditorSlider();
}

void GFParameterEditControl::InitEditorInputField() {
  inputFieldText = paramInfo->valueString;
  inputField->FindInTree<TextInput>(In::WholeTree)->SetText(inputFieldText);
}

void GFParameterEditControl::InitEditorDropdown() {
  std::vector<std::string> entries;
  switch (paramInfo->paramType) {
    case ParamType::Bool:
      entries = {Rule<GFBoolDefinition>()->falseName, Rule<GFBoolDefinition>()->trueName};
      break;
    case ParamType::Long:
      entries = NamesOf(Rule<GFLongList>()->LongList);
      break;
    case ParamType::Double:
      entries = NamesOf(Rule<GFDoubleList>()->DoubleList);
      break;
    case ParamType::String:
      entries = NamesOf(Rule<GFStringList>()->StringList);
      break;
    case ParamType::DateTime:
      break;
  }
  Ref<DropDown> list = dropDown->FindInTree<DropDown>(In::WholeTree);
  list->Clear();
  list->Add(entries);
  dropDownIndex = paramInfo->paramType == ParamType::Bool && paramInfo->valueBool ? 1 : 0;
  list->SetValue(dropDownIndex);
}

void GFParameterEditControl::InitEditorSlider() {
  Ref<Slider> control = slider->FindInTree<Slider>(In::WholeTree);
  if (paramInfo->paramType == ParamType::Long) {
    control->SetRange(Rule<GFLongRange>()->minValue, Rule<GFLongRange>()->maxValue, true);
    sliderValue = paramInfo->valueLong;
  } else if (paramInfo->paramType == ParamType::Double) {
    control->SetRange(Rule<GFDoubleRange>()->minValue, Rule<GFDoubleRange>()->maxValue, false);
    sliderValue = paramInfo->valueDouble;
  } else {
    return;
  }
  control->SetValue(sliderValue);
  control->Changed.Raise(sliderValue);  // updates the display even if only the limits have changed
}

void GFParameterEditControl::OnSliderValueChanged(float value) { sliderValue = value; }
void GFParameterEditControl::OnDropdownValueChanged(int value) { dropDownIndex = value; }
void GFParameterEditControl::OnInputFieldEditEnd(const std::string& value) { inputFieldText = value; }

void GFParameterEditControl::OnApplyButtonClicked() {
  Apply();
  GFManager->ParamToggleGroup->ResetToggleList();
  DoCloseEditPanel();
}

void GFParameterEditControl::OnCancelButtonClicked() { DoCloseEditPanel(); }

void GFParameterEditControl::Apply() {
  if (!paramInfo) return;
  switch (paramInfo->valueSource) {
    case ValueSource::InputField:
      return ApplyFromInputField();
    case ValueSource::Dropdown:
      return ApplyFromDropdown();
    case ValueSource::Slider:
      return ApplyFromSlider();
  }
}

void GFParameterEditControl::ApplyFromInputField() {
  inputFieldText = inputField->FindInTree<TextInput>(In::WholeTree)->Text();
  paramInfo->valueString = inputFieldText;
}

void GFParameterEditControl::ApplyFromDropdown() {
  dropDownIndex = dropDown->FindInTree<DropDown>(In::WholeTree)->Value();
  switch (paramInfo->paramType) {
    case ParamType::Bool:
      paramInfo->valueBool = dropDownIndex != 0;
      break;
    case ParamType::Long:
      paramInfo->valueLong = Rule<GFLongList>()->LongList.at(dropDownIndex).value;
      break;
    case ParamType::Double:
      paramInfo->valueDouble = Rule<GFDoubleList>()->DoubleList.at(dropDownIndex).value;
      break;
    case ParamType::String:
      paramInfo->valueString = Rule<GFStringList>()->StringList.at(dropDownIndex).value;
      break;
    case ParamType::DateTime:
      break;
  }
}

void GFParameterEditControl::ApplyFromSlider() {
  sliderValue = slider->FindInTree<Slider>(In::WholeTree)->Value();
  if (paramInfo->paramType == ParamType::Long) paramInfo->valueLong = static_cast<int64_t>(sliderValue);
  if (paramInfo->paramType == ParamType::Double) paramInfo->valueDouble = sliderValue;
}

void GFParameterEditControl::DoCloseEditPanel() {
  for (const Ref<SceneObject>& editor : {slider, dropDown, inputField, Object()}) editor->SetActive(false);
  currentEditor = nullptr;
  paramInfo = nullptr;
}
