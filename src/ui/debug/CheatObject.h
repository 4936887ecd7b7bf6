#pragma once

class CheatTask;

/// Base of the debug controls: a row describes them, and a panel shows each in an object of its template.
class CheatObject : public Tracked {
 public:
  enum class EType : int { None, Label, Button, Input, Slider, DropDown, Toggle };

  explicit CheatObject(EType type) : Type(type) {}
  void SetControl(Ref<SceneObject> control);
  /// Reads all getters anew.
  void RefreshControl();

  Ref<CheatTask> Task;
  const EType Type;

 protected:
  virtual void InitControl(Ref<SceneObject> control) = 0;

 private:
  Ref<SceneObject> _control;
};
