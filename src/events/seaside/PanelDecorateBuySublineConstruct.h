#pragma once
#include "events/courtyard/DecorationClaimPanel.h"

class SublineConstructAct;

/// Gives a decoration that a level has brought. One that is still to be won can be looked at, too.
class PanelDecorateBuySublineConstruct : public DecorationClaimPanel {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;

 protected:
  bool CanTake() const override;
  void Take() override;
  void OnCancelled() override;
  void OnRefused() override;

 private:
  Ref<SublineConstructAct> Activity() const;

  std::string _activityId;
};
