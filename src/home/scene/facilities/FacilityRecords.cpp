/*
 * Writes the records that facilities are built from into live objects. A facility's own record
 * hands itself to FacilityBase::CopyFrom(), while the smaller records set transforms, tap areas,
 * sprites and lit areas directly. Bad indexes and lengths are logged, and what was copied before
 * the error stays.
 */
#include "home/scene/facilities/FacilityRecords.h"

#include "engine/world/PolygonCollider.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"

void TransformData::CopyTo(Ref<Transform> transform) const {
  transform->SetLocalPosition(LocalPosition());
  transform->SetLocalAngles(LocalEulerAngles());
  transform->SetLocalScale(LocalScale());
}

// The paths lie one after the other in Points(), so `rest` drops the points of each path once it
// is set. With the lengths 4 and 3, path 0 gets points 0 to 3 and path 1 gets points 4 to 6.
void PolygonColliderData::CopyTo(Ref<PolygonCollider> collider) const {
  collider->SetOffset(Offset());
  std::span<const Vector2> rest = Points();
  int path = 0;
  for (size_t length : PathLengths()) {
    // Checked before the slice, which would otherwise read past the end of the points.
    if (length > rest.size()) return Log::Error(collider, "A tap area has too few points for its path {}", path);
    collider->SetPath(path++, {rest.begin(), rest.begin() + length});
    rest = rest.subspan(length);
  }
}

void SpriteRendererData::CopyTo(Ref<SpriteDrawing> renderer, int place, bool loadSprite) const {
  if (place < 0 || place >= std::ssize(TransformList()))
    return Log::Error("The sprite {} has no place {}", SpriteName(), place);
  if (loadSprite) {
    ConstructSpriteManager::LoadSprite(renderer, "", SpriteName());
    renderer->Object()->SetName(SpriteName() + " (SpriteRenderer)");
  }
  renderer->SetSortingOrder(SortingOrder());
  renderer->SetFlipX(FlipX());
  TransformList()[place].CopyTo(renderer->GetTransform());
}

void SpriteRendererData::CopyTo(Ref<SubAtlasFacilityItem> facilityItem, int place) const {
  facilityItem->fullGUID = SpecialName();
  if (place < 0 || place >= std::ssize(SpecialIds()))
    return Log::Error("The sprite {} has no number {}", SpriteName(), place);
  // The name "leaf" with the number 2 gives "leaf2", while a negative number leaves "leaf".
  if (SpecialIds()[place] >= 0) facilityItem->fullGUID += std::to_string(SpecialIds()[place]);
}

void FacilityRemodelData::CopyTo(Ref<FacilityBase> facility) const { facility->CopyFrom(*this); }

void BrightFieldConfig::CopyTo(NightBrightField::Config& fieldConfig) const {
  fieldConfig.Visible = Visible();
  fieldConfig.Rotation = Rotation();
  fieldConfig.Size = Size();
  const std::vector<uint8_t>& tint = TintColor();
  if (tint.size() < 4) return Log::Error("The tint of a bright field has {} numbers", tint.size());
  // Maps 0 to 255 onto 0 to 1, so 51 becomes 0.2.
  fieldConfig.TintColor = {tint[0] / 255.0f, tint[1] / 255.0f, tint[2] / 255.0f, tint[3] / 255.0f};
}

void BrightFieldRemodelData::CopyTo(Ref<NightBrightField> field,
                                    const std::vector<Shared<FacilityRemodelData>>& facilities) const {
  // Both lists are emptied first, so that copying into the same field again replaces the entries
  // instead of adding to them.
  field->NightConfigs.clear();
  for (const BrightFieldConfig& config : NightConfigs()) config.CopyTo(field->NightConfigs.emplace_back());
  field->Facilities.clear();
  for (size_t id : FacilityIds()) {
    if (id < facilities.size() && facilities[id])
      field->Facilities.push_back(facilities[id]->ParentRegionName() + ":" + facilities[id]->FacilityGUID());
    else
      Log::Error(field, "There is no facility record {}", id);
  }
  TransformData().CopyTo(field->GetTransform());
  field->Look = Look();
}
