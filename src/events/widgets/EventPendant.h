#pragma once
#include "events/StartLevelComponent.h"

namespace engine {
class RichText;
}

/// What a tap on a live event's pendant does: its panel comes over the one that the pendant hangs on.
void OpenPanelOfPendant(const ScriptTable& hostLuaTable, const std::string& panelType);
void ShowTimeLeft(const std::string& activityId, Ref<RichText> label);

/// A pendant that leads to its event's panel and shows how long the event goes on.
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
