#pragma once
#include "events/courtyard/DecorationClaimPanel.h"

class SublineConstructAct;

/// Lets the player claim a decoration after its level was won, or preview the decoration before that.
class PanelDecorateBuySublineConstruct : public DecorationClaimPanel {
 protected:
  bool CanClaim() const override;
  void Claim() override;
  void OnCancelled() override;
  void OnCannotClaim() override;

 private:
  /// Looks the event up each time, because a save from the server recreates it. Returns null if the event no longer
  /// exists.
  Ref<SublineConstructAct> Activity() const;
};
