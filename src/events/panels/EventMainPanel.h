#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

/// The main panel of an event that is played on the main line: how long it goes on, and the way into a level.
class EventMainPanel : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  void UiSlowUpdate() override;
  void UiOnExitStart() override;
  void ApplyClickAction();

  Ref<Button> ApplyButton;
  Ref<RichText> CountDownTimeText;

 protected:
  explicit EventMainPanel(const char* activityId) : _activityId(activityId) {}

 private:
  const std::string _activityId;
  bool _isFromStartLevel = false;
};
