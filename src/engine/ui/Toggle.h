#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Toggle;

/// Allows only one of its toggles to be on. AllowsNone() tells whether all of them can be off.
class ToggleGroup : public Component {
 public:
  bool AllowsNone() const { return _allowsNone; }

 private:
  friend class Toggle;
  void SelectAndTurnOffLast(Ref<Toggle> next);

  AUTHORED bool _allowsNone = false;
  Ref<Toggle> _selected;
};

/// A switch that is on or off. Its mark is only shown while it is on.
class Toggle : public Control {
 public:
  bool On() const { return _on; }
  /// Raises Changed if the value is different. If the group needs one toggle that is on, that toggle can't be switched
  /// off.
  void SetOn(bool on);
  void SetGroup(Ref<ToggleGroup> group);

  CallList<bool> Changed;

 protected:
  void OnWake() override;
  void OnClick() override { SetOn(!_on); }

 private:
  friend class ToggleGroup;
  void SetOnIgnoringGroup(bool on);
  /// Shows the check mark if the toggle is on, otherwise hides it.
  void UpdateAppearance();

  AUTHORED bool _on = false;
  AUTHORED Ref<SceneObject> _mark;
  AUTHORED Ref<ToggleGroup> _group;
};

}  // namespace engine
