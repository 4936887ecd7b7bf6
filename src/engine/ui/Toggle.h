#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Toggle;

/// Of its toggles one is on and, when allowed, none.
class ToggleGroup : public Component {
 public:
  bool AllowsNone() const { return _allowsNone; }

 private:
  friend class Toggle;
  void TakeOver(Ref<Toggle> next);

  AUTHORED bool _allowsNone = false;
  Ref<Toggle> _on;
};

/// Its mark shows while it is on.
class Toggle : public Control {
 public:
  bool On() const { return _on; }
  /// A value that differs is told at once. The last one that is on stays so where its group needs one.
  void SetOn(bool on);
  void SetGroup(Ref<ToggleGroup> group);

  CallList<bool> Changed;

 protected:
  void OnWake() override;
  void OnClick() override { SetOn(!_on); }

 private:
  friend class ToggleGroup;
  void Turn(bool on);
  void Show();

  AUTHORED bool _on = false;
  AUTHORED Ref<SceneObject> _mark;
  AUTHORED Ref<ToggleGroup> _group;
};

}  // namespace engine
