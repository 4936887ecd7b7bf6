#include "home/scene/facilities/kinds/FacilitySprite.h"

#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/FacilityHelper.h"
#include "services/audio/WwiseAudioManager.h"

Ref<FacilityBase> FacilitySprite_RemodelData::Remodel() const { return CreateFacility<FacilitySprite>(); }

bool FacilitySprite_RemodelData::IsInitialZeroStyle() const {
  return !IsFixed() && FacilityHelper::IsFacilityNameOld(DrawObjectName());
}

void FacilitySprite::copyFromImpl(const FacilityRemodelData& remodelData) {
  auto* record = dynamic_cast<const FacilitySprite_RemodelData*>(&remodelData);
  if (!record) return;
  Ref<SceneObject> parent = Object();
  for (const TransformData& node : record->TileScaleNodes()) {
    parent = SceneObject::Make("TileScale", parent);
    node.CopyTo(parent->GetTransform());
  }
  drawObject = SceneObject::Make("DrawObject(sr)", parent)->Add<SpriteDrawing>();
  record->SRTransformData().CopyTo(drawObject->GetTransform());
  drawObject->SetFlipX(record->SelfFlipX());
  drawObject->SetSortingOrder(record->SortingOrder());
  if (record->TiledSize() != Vector2()) {
    drawObject->SetMode(SpriteMode::Tiled);
    drawObject->SetSize(record->TiledSize());
  }
  SetRendererVisible(drawObject, IsVisible());
  if (!isFixed) return;
  ConstructSpriteManager::LoadSprite(drawObject, "", drawObjName);
  drawObject->Object()->SetName(drawObjName + " (SpriteRenderer)");
}

Ref<Tracked> FacilitySprite::DrawObject() const { return drawObject; }

void FacilitySprite::SetDrawObject(Ref<Tracked> value) { drawObject = value.As<SpriteDrawing>(); }

void FacilitySprite::LoadDrawObject(const std::string& objName) {
  drawObjName = objName;
  ConstructSpriteManager::LoadSprite(drawObject, "", drawObjName);
}

void FacilitySprite::RefreshColorImpl(bool) {
  if (drawObject) drawObject->SetTint(currentColor);
}

void FacilitySprite::SetVisibleImpl(bool pIsVisible, bool) { SetRendererVisible(drawObject, pIsVisible); }

void FacilitySprite::DoFadeAlpha(float alpha, float duration) {
  FacilityHelper::FadeAlpha(drawObject, alpha, duration);
}

bool FacilitySprite::IsTrash() const { return FacilityBase::IsTrash() || FacilityHelper::ShowsTrash(drawObject); }

void FacilitySprite::OnClick() {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::ClickBuilding);
  FacilityBase::OnClick();
}
