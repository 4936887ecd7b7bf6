#include "home/scene/facilities/kinds/FacilitySimple.h"

#include "engine/draw/SpriteDrawing.h"

Ref<FacilityBase> FacilitySimple_RemodelData::Remodel() const { return CreateFacility<FacilitySimple>(); }

void FacilitySimple::copyFromImpl(const FacilityRemodelData& remodelData) {
  auto* record = dynamic_cast<const FacilitySimple_RemodelData*>(&remodelData);
  if (!record) return;
  for (const SpriteRendererData& sprite : record->SpriteRendererDatas())
    for (int place = 0; place < std::ssize(sprite.TransformList()); ++place) {
      Ref<SpriteDrawing> renderer = SceneObject::Make("", Object())->Add<SpriteDrawing>();
      sprite.CopyTo(renderer, place, true);
      SetRendererVisible(renderer, IsVisible());
      otherDrawObjects.push_back(renderer);
    }
}

bool FacilitySimple::IsRepairable() const { return false; }

void FacilitySimple::RefreshColorImpl(bool) {
  const Colour colour = colorMode == EColorMode::IIIA ? Colour{1, 0, 0, drawObjAlpha} : currentColor;
  for (const Ref<SpriteDrawing>& renderer : otherDrawObjects)
    if (renderer) renderer->SetTint(colour);
}

void FacilitySimple::SetVisibleImpl(bool pIsVisible, bool) {
  for (const Ref<SpriteDrawing>& renderer : otherDrawObjects) SetRendererVisible(renderer, pIsVisible);
}

void FacilitySimple::DoFadeAlpha(float alpha, float duration) { FadeRenderers(otherDrawObjects, alpha, duration); }
