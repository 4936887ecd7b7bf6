#pragma once
#include "services/reports/SensorsConstant.h"
#include "ui/panels/PopPanelPureCSBase.h"

/// Base of the panels whose green button opens the event's next level. Closing the panel another way leads back to the
/// previous panel.
class SublineConstructInvitation : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInitWithData(const ScriptTable& luaData) override;
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  Callback<void()> GetOnApplyClick(const std::string& activityId);

  Ref<Button> ApplyButton;

 protected:
  /// `returnCallbackKey`: name of the callback in the panel's data that leads back.
  SublineConstructInvitation(const char* returnCallbackKey, SensorsConstant::EActUiClick report)
      : _callbackKey(returnCallbackKey), _report(report) {}

 private:
  void CloseAndOpenLevels(const std::string& activityId);

  const char* _callbackKey;
  SensorsConstant::EActUiClick _report;
  Callback<void()> _goBack;
};
