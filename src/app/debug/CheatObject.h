#pragma once

class CheatTask;

/// Base class of the debug controls. A CheatTask contains them, and a panel shows each of them with a copy of one of
/// its templates.
class CheatObject : public Tracked {
 public:
  enum class EType : int { None, Label, Button, Input, Slider, DropDown, Toggle };

  explicit CheatObject(EType type) : Type(type) {}
  void SetControl(Ref<SceneObject> control);
  /// Updates the control with the current values.
  void RefreshControl();

  Ref<CheatTask> Task;
  const EType Type;

 protected:
  virtual void InitControl(Ref<SceneObject> control) = 0;

 private:
  Ref<SceneObject> _control;
};
