#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

/// The main panel of a live event that is played with the main levels. It shows the time that is left, and has a button
/// to start a level.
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
