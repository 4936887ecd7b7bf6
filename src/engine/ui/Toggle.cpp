#include "engine/ui/Toggle.h"

namespace engine {

void ToggleGroup::SelectAndTurnOffLast(Ref<Toggle> next) {
  Ref<Toggle> last = std::exchange(_selected, next);
  if (last && last != next) last->SetOnIgnoringGroup(false);
}

void Toggle::OnWake() {
  UpdateAppearance();
  if (_on && _group) _group->SelectAndTurnOffLast(this);
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (_group && _group->_selected == this) _group->_selected = nullptr;
  _group = group;
  if (_on && _group) _group->SelectAndTurnOffLast(this);
}

void Toggle::SetOn(bool on) {
  if (on == _on) return;
  if (_group && on) _group->SelectAndTurnOffLast(this);
  if (_group && !on && _group->_selected == this) {
    if (!_group->AllowsNone()) return;
    _group->_selected = nullptr;
  }
  SetOnIgnoringGroup(on);
}

void Toggle::SetOnIgnoringGroup(bool on) {
  _on = on;
  UpdateAppearance();
  Changed.Raise(on);
}

void Toggle::UpdateAppearance() {
  if (_mark) _mark->SetActive(_on);
}

}  // namespace engine
