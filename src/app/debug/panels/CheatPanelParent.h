#pragma once
#include "app/debug/CheatWindow.h"

namespace engine {
class Button;
}

/// Base class of panels that show a debug window: a button for each category, and the rows of the selected category.
class CheatPanelParent : public Component {
 public:
  static inline const Colour COLOR_CATEGORY_LIGHT{186 / 255.0f, 252 / 255.0f, 1, 1};
  static inline const Colour COLOR_CATEGORY_DARK{39 / 255.0f, 201 / 255.0f, 1, 1};

  /// Must be called once, after the panel was created.
  virtual void InitWindow(const std::string& windowName);
  virtual void RefreshCurrentCategory() {}
  void SetCategory(const std::string& category);
  void RefreshCategoryButton();
  void OnButtonCloseClicked();

  Ref<Button> ButtonCategoryTemplate;
  Ref<Button> ButtonClose;
  Ref<SceneObject> CheatTaskTemplate;
  Ref<SceneObject> LabelTemplate;
  Ref<SceneObject> ButtonTemplate;
  Ref<SceneObject> InputTemplate;
  Ref<SceneObject> SliderTemplate;
  Ref<SceneObject> DropDownTemplate;
  Ref<SceneObject> ToggleTemplate;

  Ref<CheatWindow> CheatWindowData;
  std::string CurrentWindow;
  std::string CurrentCategory;
  Table<std::string, Ref<Button>> CategoryButtonDict;

 protected:
  void OnFirstFrame() override;
  /// Creates a visible copy of the row template.
  Ref<SceneObject> NewRow();
  void FillControls(Ref<SceneObject> holder, CheatTask& task);

  std::vector<Ref<SceneObject>> _taskGoList;

 private:
  Ref<SceneObject> TemplateOf(CheatObject::EType type) const;

  static inline Table<std::string, std::string> sCategorySave;  // last category by window name, until the program ends
};
