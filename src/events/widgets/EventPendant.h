#pragma once
#include "events/StartLevelComponent.h"

namespace engine {
class RichText;
}

/// Opens the panel of a live event on top of the panel that contains the pendant. Called when the player taps the
/// pendant.
void OpenPanelOfPendant(const ScriptTable& hostLuaTable, const std::string& panelType);
/// Writes the event's remaining time into the label. Call this every second.
void ShowTimeLeft(const std::string& activityId, Ref<RichText> label);

/// A pendant: a small widget for a live event on the panels before and after a level. It opens the panel of its event,
/// and shows the time that is left.
template <class T>
class EventPendant : public StartLevelComponent<T>, public IStartLevelPendant {
 public:
  void OnClose() override {}
  void OnClick() override { OpenPanelOfPendant(this->HostLuaTable, _panelType); }
  void UiSlowUpdate() override { ShowTimeLeft(_activityId, CloseTimeTmp); }

  Ref<RichText> CloseTimeTmp;

 protected:
  EventPendant(const char* activityId, const char* panelType) : _activityId(activityId), _panelType(panelType) {}

 private:
  const char* _activityId;
  const char* _panelType;
};
