#include "events/seaside/PanelDecorateBuySublineConstruct.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "events/seaside/SublineConstructAct.h"

Ref<SublineConstructAct> PanelDecorateBuySublineConstruct::Activity() const {
  return SublineConstructAct::Find(ActivityId);
}

bool PanelDecorateBuySublineConstruct::CanClaim() const {
  return Activity() && Activity()->OnBuyDecCheckCanUnlock(GroupConfig->GroupId);
}

/// Grants the whole group first, including facilities that the home doesn't show at the moment. OnBuyDecClick() comes
/// last, because it reports how many decorations the player owns.
void PanelDecorateBuySublineConstruct::Claim() {
  DecorationRecords::Grant({GroupConfig});
  DecorationClaimPanel::Claim();
  Activity()->OnBuyDecClick(GroupConfig->GroupId);
}

void PanelDecorateBuySublineConstruct::OnCancelled() {
  if (Activity()) Activity()->OnBuyDecCancel();
}

void PanelDecorateBuySublineConstruct::OnCannotClaim() {
  if (Activity()) Activity()->OnBuyDecClickLockedFacility();
}
