#pragma once
#include "events/courtyard/DecorationClaimPanel.h"

class SublineConstructAct;

/// Gives a decoration that a level has brought. One that is still to be won can be looked at, too.
class PanelDecorateBuySublineConstruct : public DecorationClaimPanel {
 protected:
  bool CanTake() const override;
  void Take() override;
  void OnCancelled() override;
  void OnRefused() override;

 private:
  /// None when it is gone; after a server's save it is another one.
  Ref<SublineConstructAct> Activity() const;
};
