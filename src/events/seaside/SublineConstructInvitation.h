#pragma once
#include "services/reports/SensorsConstant.h"
#include "ui/panels/PopPanelPureCSBase.h"

/// Base of the panels whose green button leads into the event's next level. Closed otherwise, they lead back.
class SublineConstructInvitation : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInitWithData(const ScriptTable& luaData) override;
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  /// What the green button does.
  Callback<void()> GetOnApplyClick(const std::string& activityId);

  Ref<Button> ApplyButton;

 protected:
  /// The way back is data of that name.
  SublineConstructInvitation(const char* wayBack, SensorsConstant::EActUiClick report)
      : _wayBack(wayBack), _report(report) {}

 private:
  void Apply(const std::string& activityId);

  const char* _wayBack;
  SensorsConstant::EActUiClick _report;
  Callback<void()> _goBack;
};
