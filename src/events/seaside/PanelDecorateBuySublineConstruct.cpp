#include "events/seaside/PanelDecorateBuySublineConstruct.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "events/seaside/SublineConstructAct.h"

Ref<SublineConstructAct> PanelDecorateBuySublineConstruct::Activity() const {
  return SublineConstructAct::Find(ActivityId);
}

bool PanelDecorateBuySublineConstruct::CanTake() const {
  return Activity() && Activity()->OnBuyDecCheckCanUnlock(GroupConfig->GroupId);
}

/// What the home does not show at the moment becomes the player's, too. The report counts what is owned by then.
void PanelDecorateBuySublineConstruct::Take() {
  DecorationRecords::Grant({GroupConfig});
  DecorationClaimPanel::Take();
  Activity()->OnBuyDecClick(GroupConfig->GroupId);
}

void PanelDecorateBuySublineConstruct::OnCancelled() {
  if (Activity()) Activity()->OnBuyDecCancel();
}

void PanelDecorateBuySublineConstruct::OnRefused() {
  if (Activity()) Activity()->OnBuyDecClickLockedFacility();
}
