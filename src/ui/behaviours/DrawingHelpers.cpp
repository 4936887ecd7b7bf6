#include "ui/behaviours/DrawingHelpers.h"

#include "engine/draw/Drawing.h"
#include "engine/draw/particles/ParticleSystem.h"
#include "engine/ui/Canvas.h"

void SetRendererSortingOrder::OnFirstFrame() { render->SetSortingOrder(sortingOrder); }

void SetRendererSortingOrder::OnFrame() {
  if (UpdateEveryFrame) render->SetSortingOrder(sortingOrder);
}

void ManualAddClippable::OnWake() {
  if (!mask) mask = SearchMask();
  mask->Add(clippableObj);
}

void ManualAddClippable::OnDestroyed() {
  if (mask) mask->Remove(clippableObj);
}

Ref<RectangleMask> ManualAddClippable::SearchMask() const {
  Ref<SceneObject> parent = clippableObj->Object()->Parent();
  return parent ? parent->FindUpwards<RectangleMask>() : nullptr;
}

void ParticleDestoryer::OnDisabled() {
  if (_system) _system->Stop(true, true);
}

void ParticleSystemCrashProtector::OnFirstFrame() {
  for (const Ref<ParticleSystem>& system : Object()->FindAllInTree<ParticleSystem>()) {
    system->Emit(1);
    system->Clear();
  }
}
