#include "events/courtyard/DecorationClaimPanel.h"

#include "config/ConfManager.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityBase.h"
#include "home/progress/RepairManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/screenplays/PauseManager.h"
#include "home/story/screenplays/ScreenplayManager.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/MethodWrapper.h"

void DecorationClaimPanel::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  NoNeedMask = true;
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
}

void DecorationClaimPanel::UiInitWithData(const ScriptTable& luaData) {
  if (!luaData) return;
  onCancel = luaData.Get<Callback<void()>>("OnCancel");
  onConfirm = luaData.Get<Callback<void(std::string)>>("OnConfirm");
  GroupConfig =
      ConfManager::Instance()->LoadRepairGroupInfoSheet()->GetRepairGroupInfoData(luaData.Get<std::string>("GroupId"));
  if (!GroupConfig) return;
  TranslateManager::Instance()->InitTextMeshProComponent(DecNameText, GroupConfig->GroupName);
  ConstructSpriteManager::LoadTexture(DecIcon, "Texture/RepairIcon/" + GroupConfig->GroupIcon);
  if (const auto event = luaData.Get<Ref<ActivityBase>>("Activity")) ActivityId = event->ActivityId;
  InitUI(CanClaim());
  Listen(&DecorationClaimPanel::OnRepairSelectCloseEvent);
  Click(ConfirmButton, {this, &DecorationClaimPanel::OnBtnConfirmClicked});
  FocusOnFacility();
}

void DecorationClaimPanel::InitUI(bool canTake) {
  for (const auto& board : {DecorateBoard, DecIconFrame}) MakeConfirmButton(board, canTake);
}

void DecorationClaimPanel::MakeConfirmButton(Ref<SceneObject> board, bool canTake) {
  const auto button = board ? board->Get<Button>() : nullptr;
  if (!button) return;
  button->SetInteractable(canTake);
  Click(button, {this, &DecorationClaimPanel::OnBtnConfirmClicked});
}

void DecorationClaimPanel::FocusOnFacility() const {
  const auto camera = ConstructManager::Instance()->CameraCtrl();
  if (!camera) return;
  AreaCurve curve;
  curve.AniCurve = FocusCurve;
  curve.FreshArea();
  if (const auto& focus = GroupConfig->CameraFocusPos; focus && focus->size() >= 2) {
    camera->CameraMoveTo({focus->at(0), focus->at(1), 0}, false, curve);
    if (focus->size() >= 3) camera->CameraZoom(focus->at(2), false);
    return;
  }
  const auto row = ConfManager::Instance()->LoadFacilityBaseInfoSheet()->First([&](const FacilityBaseInfoData& row) {
    return !GroupConfig->RepairIds.empty() && row.RepairId == GroupConfig->RepairIds.front();
  });
  const auto facility = row ? RegionManager::Instance()->EnsureFacilityPrepared(row->FacilityId) : nullptr;
  if (facility) camera->CameraMoveTo(facility->GetTransform()->Position(), false, curve);
}

void DecorationClaimPanel::CallOnCancel() { std::exchange(onCancel, {})(); }

void DecorationClaimPanel::DoUiExit(bool, const std::string& outAnim) {
  if (std::exchange(isExiting, true)) return;
  CallOnCancel();
  PopPanelPureCSBase::DoUiExit(true, outAnim);
  OnCancelled();
}

/// Closes the panel without the decoration. Doesn't call OnCancelled(), which would open the next panel, because the
/// player has already selected something else.
void DecorationClaimPanel::OnRepairSelectCloseEvent(const PanelDecorateSelect::EventRepairSelectClose&) {
  if (std::exchange(isExiting, true)) return;
  CallOnCancel();
  PopPanelPureCSBase::DoUiExit(false, "");
}

void DecorationClaimPanel::OnBtnConfirmClicked() {
  if (!GroupConfig || std::exchange(isExiting, true)) return;
  if (!CanClaim()) {
    CallOnCancel();
    PopPanelPureCSBase::DoUiExit(true, "");
    return OnCannotClaim();
  }
  RepairManager::Instance()->HideCurrentFacility();
  Claim();
  StartRoutine(PlayDecorateClaimAnim());
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::FurniturePurchse_Comfirm_Xmas);
}

void DecorationClaimPanel::Claim() {
  onCancel = {};
  _isClaiming = true;
  onConfirm(GroupConfig->DecStyle);
}

Routine DecorationClaimPanel::PlayDecorateClaimAnim() {
  MethodWrapper::AnimatorPlay(Object(), "Fade");
  co_await Seconds(UIFadeDur);
  ShowBalanceAfterPurchase();
  co_await Seconds(CoinReduceAnimDur);

  StartPostScreenplay();
  do co_await NextFrame();
  while (IsWaitingForScreenplayPause());
  FadeInCurrentFacility();

  ShowGain();
  while (_isClaiming) co_await NextFrame();
  PopPanelPureCSBase::DoUiExit(false, "ExitAfterAnim");
}

/// Starts the screenplay that presents the new decoration. The panel waits until the screenplay ends, or reaches the
/// pause point that has the screenplay's own name.
void DecorationClaimPanel::StartPostScreenplay() {
  if (!GroupConfig->PostScreenplay.empty()) {
    Listen(&DecorationClaimPanel::OnScreenPlayPause);
    ScreenplayManager::Instance()->StartScreenplay(GroupConfig->PostScreenplay);
  }
  ConstructManager::Instance()->ResumeGameplay(GroupConfig->PostScreenplay);
}

void DecorationClaimPanel::OnScreenPlayPause(const EventScreenPlayPauseEnter& event) {
  if (event.Key == GroupConfig->PostScreenplay) _isPauseReached = true;
}

bool DecorationClaimPanel::IsWaitingForScreenplayPause() const {
  return !_isPauseReached && ScreenplayManager::Instance()->IsPlaying(GroupConfig->PostScreenplay);
}

void DecorationClaimPanel::FadeInCurrentFacility() { RepairManager::Instance()->DoFadeCurrentFacility(1); }

void DecorationClaimPanel::OnDestroyed() {
  PopPanelPureCSBase::OnDestroyed();
  if (Application::Quitting()) return;
  CallOnCancel();
  if (!_isClaiming) return;
  ConstructManager::Instance()->ResumeGameplay(GroupConfig->PostScreenplay);
  FadeInCurrentFacility();
  PauseManager::Resume(GroupConfig->PostScreenplay);
}
