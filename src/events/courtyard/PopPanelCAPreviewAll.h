#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// Shows the home with all decorations of the event.
class PopPanelCAPreviewAll : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnEnterStart() override;
  void UiOnExitComplete() override;

 private:
  Callback<void()> _finishAction;
};
