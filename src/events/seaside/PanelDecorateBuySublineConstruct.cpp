#include "events/seaside/PanelDecorateBuySublineConstruct.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "events/seaside/SublineConstructAct.h"

void PanelDecorateBuySublineConstruct::UiInitWithData(const ScriptTable& luaData) {
  DecorationClaimPanel::UiInitWithData(luaData);
  if (!GroupConfig) return;
  if (const auto event = luaData.Get<Ref<SublineConstructAct>>("Activity")) _activityId = event->ActivityId;
  for (const auto& board : {DecorateBoard, DecIconFrame}) SetPressable(board, CanTake());
}

Ref<SublineConstructAct> PanelDecorateBuySublineConstruct::Activity() const {
  return SublineConstructAct::Find(_activityId);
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
