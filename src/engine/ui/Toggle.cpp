#include "engine/ui/Toggle.h"

namespace engine {

void ToggleGroup::TakeOver(Ref<Toggle> next) {
  Ref<Toggle> last = std::exchange(_on, next);
  if (last && last != next) last->Turn(false);
}

void Toggle::OnWake() {
  Show();
  if (_on && _group) _group->TakeOver(this);
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (_group && _group->_on == this) _group->_on = nullptr;
  _group = group;
  if (_on && _group) _group->TakeOver(this);
}

void Toggle::SetOn(bool on) {
  if (on == _on) return;
  if (_group && on) _group->TakeOver(this);
  if (_group && !on && _group->_on == this) {
    if (!_group->AllowsNone()) return;
    _group->_on = nullptr;
  }
  Turn(on);
}

void Toggle::Turn(bool on) {
  _on = on;
  Show();
  Changed.Raise(on);
}

void Toggle::Show() {
  if (_mark) _mark->SetActive(_on);
}

}  // namespace engine
