#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// The home as it will be with every decoration.
class PopPanelCAPreviewAll : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnEnterStart() override;
  void UiOnExitComplete() override;

 private:
  Callback<void()> _finishAction;
};
