#include "app/debug/panels/CheatPanelParent.h"

#include "app/debug/CheatManager.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "home/scene/ConstructUtility.h"

void CheatPanelParent::OnFirstFrame() { ButtonClose->Clicked.Add({this, &CheatPanelParent::OnButtonCloseClicked}); }

void CheatPanelParent::OnButtonCloseClicked() { CheatManager::Instance()->CloseWindow(CurrentWindow); }

void CheatPanelParent::InitWindow(const std::string& windowName) {
  CurrentWindow = windowName;
  CheatWindowData = CheatManager::Instance()->GetWindow(windowName);
  const Ref<SceneObject> model = ButtonCategoryTemplate->Object();
  model->SetActive(false);
  const std::vector<std::string> categories = CheatWindowData->GetCategory();
  for (const std::string& category : categories) {
    Ref<SceneObject> button = model->Copy(model->Parent());
    button->SetActive(true);
    ConstructUtility::SetDataAs(button->GetTransform(), model->GetTransform());
    button->Child("_text")->Get<TextGraphic>()->SetText(category);
    button->Get<Button>()->Clicked.Add([self = Ref<CheatPanelParent>(this), category] { self->SetCategory(category); });
    CategoryButtonDict[category] = button->Get<Button>();
  }
  const std::string* last = sCategorySave.Find(windowName);
  SetCategory(last ? *last : categories.empty() ? "" : categories.front());
}

void CheatPanelParent::SetCategory(const std::string& category) {
  if (category == CurrentCategory) return;
  CurrentCategory = category;
  sCategorySave[CurrentWindow] = category;
  RefreshCurrentCategory();
  RefreshCategoryButton();
}

void CheatPanelParent::RefreshCategoryButton() {
  for (auto [category, button] : CategoryButtonDict)
    button->Object()->Child("_bg")->Get<Image>()->SetTint(category == CurrentCategory ? COLOR_CATEGORY_LIGHT
                                                                                      : COLOR_CATEGORY_DARK);
}

Ref<SceneObject> CheatPanelParent::NewRow() {
  Ref<SceneObject> row = CheatTaskTemplate->Copy(CheatTaskTemplate->Parent());
  row->SetActive(true);
  ConstructUtility::SetDataAs(row->GetTransform(), CheatTaskTemplate->GetTransform());
  _taskGoList.push_back(row);
  return row;
}

void CheatPanelParent::FillControls(Ref<SceneObject> holder, CheatTask& task) {
  for (const auto& control : task.CheatObjList) {
    Ref<SceneObject> object = TemplateOf(control->Type)->Copy(holder);
    object->SetActive(true);
    object->GetTransform()->SetLocalScale({1, 1, 1});
    control->SetControl(object);
  }
}

Ref<SceneObject> CheatPanelParent::TemplateOf(CheatObject::EType type) const {
  switch (type) {
    case CheatObject::EType::Label:
      return LabelTemplate;
    case CheatObject::EType::Button:
      return ButtonTemplate;
    case CheatObject::EType::Input:
      return InputTemplate;
    case CheatObject::EType::Slider:
      return SliderTemplate;
    case CheatObject::EType::DropDown:
      return DropDownTemplate;
    case CheatObject::EType::Toggle:
      return ToggleTemplate;
    case CheatObject::EType::None:
      break;
  }
  return {};
}
