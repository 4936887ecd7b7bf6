#include "home/scene/facilities/kinds/FacilityFx.h"

#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObject.h"

Ref<FacilityBase> FacilityFx_RemodelData::Remodel() const { return CreateFacility<FacilityFx>(); }

void FacilityFx::copyFromImpl(const FacilityRemodelData& remodelData) {
  if (!isFixed || !dynamic_cast<const FacilityFx_RemodelData*>(&remodelData)) return;
  Asset<SceneObject> prefab = FxManager::Instance()->LoadPrefab(drawObjName);
  if (!prefab) return;
  drawObject = prefab->Copy()->GetOrAdd<FxObject>();
  drawObject->Object()->SetActive(IsVisible());
  FxObject::AttachAtOrigin(drawObject->Object(), Object());
}

Ref<Tracked> FacilityFx::DrawObject() const { return drawObject; }

void FacilityFx::SetDrawObject(Ref<Tracked> value) { drawObject = value.As<FxObject>(); }

void FacilityFx::LoadDrawObject(const std::string& objName) {
  drawObjName = objName;
  if (isFixed && drawObject) return;  // a fixed facility always looks the same, so keep its effect
  if (Ref<FxObject> old = std::exchange(drawObject, nullptr)) {
    old->OnComplete = {};
    if (old->Object()->ActiveInTree())
      old->Dispose();
    else
      FxManager::Instance()->QuickDisposeFx(old);
  }
  _isFxDue = IsVisible();
  StartEffectIfDue();
}

void FacilityFx::InitWhenEnterConstruct() {
  FacilityBase::InitWhenEnterConstruct();
  StartEffectIfDue();
}

void FacilityFx::StartEffectIfDue() {
  if (!_isFxDue || drawObject || !IsVisible()) return;
  drawObject = FxManager::Instance()->ShowFx(drawObjName, CenterWorldPos());
  if (!drawObject) return;
  drawObject->OnComplete = {this, &FacilityFx::OnFxEnd};
  FxObject::AttachAtOrigin(drawObject->Object(), Object());
}

void FacilityFx::OnFxEnd() {
  drawObject = nullptr;  // don't keep the reference: the pool will reuse the object
  _isFxDue = false;
}

void FacilityFx::SetVisibleImpl(bool pIsVisible, bool) {
  if (drawObject) drawObject->Object()->SetActive(pIsVisible);
  StartEffectIfDue();
}

void FacilityFx::DoBeforeDestroy() {
  if (!isFixed) FxManager::Instance()->QuickDisposeFx(drawObject);
}
