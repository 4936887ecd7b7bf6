#include "events/seaside/PPCWSublineConstructPreviewNode.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/seaside/SublineConstructAct.h"
#include "services/reports/SensorsAnalysisManager.h"

using Clicked = SensorsConstant::EActUiClick;

void PPCWSublineConstructPreviewNode::OnWake() {
  if (ChangeSkinAnimator) ChangeSkinAnimator->SetEnabled(false);
}

void PPCWSublineConstructPreviewNode::Init(Ref<SublineConstructAct> actIns,
                                           Shared<const RepairGroupInfoData> groupConfig, int index, bool bought,
                                           bool isUnlock, bool needToUnlock, Callback<void()> onCloseAction) {
  _bought = bought;
  _isUnlock = isUnlock;
  _needToUnlock = needToUnlock;
  ShowGroup(*actIns, *groupConfig, bought, [cell = this, groupId = groupConfig->GroupId, onCloseAction] {
    const auto what = cell->_isUnlock ? Clicked::SublineConstructFacUnlockNode : Clicked::SublineConstructFacLockedNode;
    SensorsAnalysisManager::Instance()->ActivityUiClick(what, groupId);
    onCloseAction();
  });
  if (actIns->SublineConstructActOpen()) ShowText(FacLockStateText, LockedText, std::max(index + 1, 0));
  SetTextToTranslated(FacUnlockStateText, UnlockedText);
  UpdateLockState();
}

void PPCWSublineConstructPreviewNode::SetTextToTranslated(Ref<RichText> text, const std::string& key) {
  if (text) ShowText(text, key);
}

void PPCWSublineConstructPreviewNode::UpdateLockState() {
  const bool isLocked = !_bought && !_isUnlock, isFree = !_bought && _isUnlock;
  FacLockStateText->Object()->SetActive(isLocked && !_needToUnlock);
  ConnerMarkLock->Object()->SetActive(isLocked);
  FacUnlockStateText->Object()->SetActive(isFree);
  ConnerMarkUnlock->Object()->SetActive(isFree);
  BrightBgNode->Object()->SetActive(isFree);
  DarkBgNode->Object()->SetActive(!isFree);
}

bool PPCWSublineConstructPreviewNode::OnPlayAnimToUnlock() {
  if (_bought || _isUnlock || !_needToUnlock) return false;
  _isUnlock = true;
  _needToUnlock = false;
  UpdateLockState();
  if (!ChangeSkinAnimator) return true;
  ChangeSkinAnimator->SetEnabled(true);
  ChangeSkinAnimator->PlayState(ChangeSkinAnimName);
  ChangeSkinAnimator->Advance(0);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::Play_Main_Unlock_Hawaii);
  return true;
}
