#pragma once
#include "app/debug/CheatObject.h"

namespace engine {
class Slider;
class TextInput;
}  // namespace engine

class CheatLabel : public CheatObject {
 public:
  explicit CheatLabel(Callback<std::string()> onInit) : CheatObject(EType::Label), _onInit(std::move(onInit)) {}

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  Callback<std::string()> _onInit;
};

class CheatButton : public CheatObject {
 public:
  CheatButton(std::string title, Callback<void(Ref<CheatTask>)> onButtonClick)
      : CheatObject(EType::Button), _title(std::move(title)), _onCallBack(std::move(onButtonClick)) {}
  void Press() { _onCallBack(Task); }

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  std::string _title;
  Callback<void(Ref<CheatTask>)> _onCallBack;
};

/// A text field. The "Apply" button that follows it in the row reads the text.
class CheatInput : public CheatObject {
 public:
  explicit CheatInput(Callback<std::string()> onInit) : CheatObject(EType::Input), _onInit(std::move(onInit)) {}
  std::string Typed() const;

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  Callback<std::string()> _onInit;
  Ref<TextInput> InputControl;
};

class CheatDropDown : public CheatObject {
 public:
  CheatDropDown(Callback<std::vector<std::string>()> onListInit, Callback<std::string()> onCurrentSelection,
                Callback<void(int)> onValueChange)
      : CheatObject(EType::DropDown),
        _onListInit(std::move(onListInit)),
        _onCurrentSelection(std::move(onCurrentSelection)),
        _onValueChange(std::move(onValueChange)) {}

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  void OnValueChange(int selection);

  Callback<std::vector<std::string>()> _onListInit;
  Callback<std::string()> _onCurrentSelection;
  Callback<void(int)> _onValueChange;
  int _currentSelection = 0;
};

class CheatToggle : public CheatObject {
 public:
  CheatToggle(std::string title, Callback<bool()> onInit, Callback<void(bool)> onValueChange)
      : CheatObject(EType::Toggle),
        _title(std::move(title)),
        _onInit(std::move(onInit)),
        _onValueChange(std::move(onValueChange)) {}

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  void OnValueChange(bool on) { _onValueChange(on); }

  std::string _title;
  Callback<bool()> _onInit;
  Callback<void(bool)> _onValueChange;
};

/// A slider. The "Apply" button that follows it in the row reads the value.
class CheatSlider : public CheatObject {
 public:
  CheatSlider(float min, float max, bool isFloor, Callback<float()> onInit)
      : CheatObject(EType::Slider), _min(min), _max(max), _isFloor(isFloor), _onInit(std::move(onInit)) {}

  float Value = 0;

 protected:
  void InitControl(Ref<SceneObject> control) override;

 private:
  void OnValueChanged(float value) { Value = value; }

  float _min, _max;
  bool _isFloor;
  Callback<float()> _onInit;
};
