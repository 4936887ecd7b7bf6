#include "home/scene/facilities/FacilityBase.h"

#include "engine/draw/Display.h"
#include "framework/timers/TimerUtility.h"
#include "home/progress/RepairData.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/FacilityGameplayData.h"
#include "home/scene/effects/AlphaMask.h"
#include "home/scene/effects/FacilityAnimationData.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObjectSub.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/FacilityHelper.h"

namespace {

constexpr float FadeInTime = 1;

std::string StyleOf(const std::string& fxName) {
  std::string style;
  RepairData::SearchDecStyle(fxName, style);
  return style;
}

void TakeMasksOff(Ref<SceneObject> facility) {
  for (const Ref<SpriteDrawing>& drawing : facility->FindAllInTree<SpriteDrawing>(In::WholeTree)) {
    Asset<Material> material = drawing->SharedMaterial();
    if (!material || !material->ShaderOf() || material->ShaderOf()->Name() != AlphaMask::ShaderName) continue;
    drawing->SetSharedMaterial(
        ConstructSpriteManager::GetMaterial(drawing->Picture(), ConstructSpriteManager::FacilityMaterial));
  }
}

bool IsFarOffScreen(Vector3 point) {
  const auto width = static_cast<float>(Display::Width()), height = static_cast<float>(Display::Height());
  return !Rect{-width / 2, -width / 2, 2 * width, width + height}.Contains(
      ConstructManager::Instance()->WorldToScreen(point));
}

}  // namespace

// ---- Requesting a construct effect.

bool FacilityBase::CanExtraStyleAnimate() const { return gameplayData->CanExtraStyleAnimate; }

void FacilityBase::DoCommonConstructAnimation(Callback<void()> onComplete) {
  RemoveManualConstructFx();
  if (CanExtraStyleAnimate()) ShowConstructFx("duang_common_select", 0, {}, 0, false, std::move(onComplete));
}

void FacilityBase::ShowConstructFx(const std::string& fxName) { ShowConstructFx(fxName, 0, {}, 0, false, {}); }

void FacilityBase::ShowConstructFx(const std::string& fxName, float delay, Vector3 slideStart, float slideSeconds,
                                   bool isShowFade, Callback<void()> onComplete) {
  if (RefusesConstructFx(fxName)) return onComplete();
  RemoveManualConstructFx();
  AutoSelectParentIndex();
  FxRequest request{fxName, slideStart, slideSeconds, isShowFade, onComplete};
  if (RepairData::IsNewOrNormDecStyle(StyleOf(fxName)))
    request.fxName = fxName.substr(0, fxName.rfind('_') + 1) + currentSelect;

  // Save the alpha only if no effect is waiting yet. While an effect is waiting, the facility is hidden and its alpha
  // is 0, and this must not overwrite the saved value.
  if (!_waitingFx) alphaFxSave = drawObjAlpha;
  if (delay <= 0) return StartConstructFx(request);
  if (_waitingFx) {
    Log::Error("Show fx fail becuase The facility has another fx will play {}", request.fxName);
    return onComplete();
  }
  _waitingFx = std::move(request);
  TimerUtility::Instance()->AddDelay(ConstructFxTimerName(), delay, {this, &FacilityBase::StartDelayedConstructFx},
                                     Object());
  SetAlphaNow(0);
}

bool FacilityBase::RefusesConstructFx(const std::string& fxName) const {
  if (fxName.empty())
    Log::Error("play a empty fx for facility {}", Object()->Name());
  else if (isInConstructFx)
    Log::Error("Show FX Fail because the facility already in ConstructFx {0}  but  {1} ",
               currentConstructFx ? currentConstructFx->Object()->Name() : "", fxName);
  return fxName.empty() || isInConstructFx || FxManager::IsEndingConstructEffects();
}

std::string FacilityBase::ConstructFxTimerName() const { return "FacilityConstructFx_" + FacilityFullGUID(); }

// ---- Playing the effect.

void FacilityBase::StartDelayedConstructFx() {
  const std::optional<FxRequest> request = std::exchange(_waitingFx, std::nullopt);
  if (!request) return;
  if (!isInConstructFx) SetAlphaNow(alphaFxSave);
  if (RefusesConstructFx(request->fxName)) return request->onComplete();
  StartConstructFx(*request);
}

void FacilityBase::StartConstructFx(const FxRequest& request) {
  LoadTransformData();  // ends a bounce or a slide, so that the facility is in its place
  const bool movesIn = request.slideStart != Vector3();
  Vector3 at = CenterWorldPos();
  if (movesIn) at = {request.slideStart.x, request.slideStart.y, at.z};
  Ref<FxObject> fx = FxManager::Instance()->ShowFx("ConstructEffect/" + request.fxName, at);
  Ref<SceneObject> holder = fx ? fx->Object()->Child(FacilityAnimationData::Node) : nullptr;
  if (!holder) {
    if (fx) Log::Error("The effect {} has no {}", request.fxName, FacilityAnimationData::Node);
    FxManager::Instance()->QuickDisposeFx(fx);
    return request.onComplete();
  }

  Ref<FxObjectSub> sub = fx.As<FxObjectSub>();
  if (movesIn) {
    if (sub) sub->SetTransformPos(GetTransform(), at, request.slideSeconds);
  } else if (sub && request.isShowFade) {
    DoFadeAlpha(0, FacilityHelper::AtOnce);
  } else if (request.fxName.find("_common") != std::string::npos) {
    DoFadeAlpha(1, FacilityHelper::AtOnce);
  }
  if (RepairData::IsNewDecStyle(StyleOf(request.fxName))) SetVisible(false);  // the effect itself shows the new style
  _fadesInAfterFx = request.isShowFade && !sub;
  onConstructFxComplete = request.onComplete;
  AttachToEffect(*fx, holder);
}

void FacilityBase::AttachToEffect(FxObject& fx, Ref<SceneObject> holder) {
  for (const Ref<FacilityBase>& sample : holder->FindAllInTree<FacilityBase>(In::WholeTree))
    sample->Object()->Destroy();
  SaveTransformData();
  fx.InsertAtPlaceOf(Object());
  FxObject::AttachAtOrigin(Object(), holder);
  Object()->SetName("FacilityModule");

  isInConstructFx = true;
  currentConstructFx = &fx;
  currentAnimationData = holder->Get<FacilityAnimationData>();
  fx.OnComplete = {this, &FacilityBase::OnConstructFxEnd};
  fx.ResetAlphaMasks();
  Enable();
  StepConstructFx();
  RefreshColor();
}

void FacilityBase::StepConstructFx() {
  if (currentAnimationData) {
    colorAddIntensity = currentAnimationData->ColorAdd;
    drawObjAlpha = currentAnimationData->Alpha;
  }
  if (manualDespawnConstructFx && IsFarOffScreen(manualDespawnConstructFx->GetTransform()->Position()))
    RemoveManualConstructFx();
}

// ---- Ending the effect.

void FacilityBase::OnConstructFxEnd() {
  if (!std::exchange(isInConstructFx, false)) return;
  LoadTransformData();
  // Finish everything before the callback runs, because the callback may request the next effect.
  if (Ref<FxObjectSub> sub = currentConstructFx.As<FxObjectSub>()) sub->TransformMoveOffset();
  SetVisible(true);
  TakeMasksOff(Object());
  DoFadeAlpha(1, _fadesInAfterFx ? FadeInTime : FacilityHelper::AtOnce);
  currentConstructFx = nullptr;
  currentAnimationData = nullptr;
  colorAddIntensity = 0;
  SetAlphaNow(alphaFxSave);
  Disable();
  std::exchange(onConstructFxComplete, {})();
}

void FacilityBase::EndConstructFx() {
  if (isInConstructFx) {
    Ref<FxObject> fx = currentConstructFx;
    if (fx) fx->OnComplete = {};
    OnConstructFxEnd();
    if (fx) FxManager::Instance()->QuickDisposeFx(fx);
  }
  FxObjectSub::EndMoveOf(GetTransform());
  if (const std::optional<FxRequest> request = std::exchange(_waitingFx, std::nullopt)) {
    TimerUtility::Instance()->Cancel(ConstructFxTimerName());
    SetAlphaNow(alphaFxSave);
    request->onComplete();
  }
}

void FacilityBase::RemoveManualConstructFx() {
  if (!manualDespawnConstructFx) return;
  FxManager::Instance()->QuickDisposeFx(std::exchange(manualDespawnConstructFx, nullptr));
  SetAlphaNow(0);
  Disable();
}
