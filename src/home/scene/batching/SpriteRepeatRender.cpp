#include "home/scene/batching/SpriteRepeatRender.h"

#include "home/scene/batching/RecordChecks.h"
#include "home/scene/facilities/legacy/ParentAtlasFacility.h"

using Deprecated::Tessel::Construct::ParentAtlasFacility;

void SpriteRepeatRender::OnFirstFrame() { GenerateSprite(); }

void SpriteRepeatRender::GenerateSprite() {
  if (std::exchange(_hasInit, true) || !info || info->localPositionArray.empty()) return;
  if (!IsRecordValid()) return Log::Error("The repeated sprites of {} do not fit together", Object()->Path());
  for (size_t i = 0; i < info->localPositionArray.size(); ++i) AddSprite(i);
  AddSubItemsToFacility();
  PassOtherFacilitySpritesToFacility();
}

bool SpriteRepeatRender::IsRecordValid() const {
  const size_t count = info->localPositionArray.size();
  auto holds = [count](const auto& list, bool each) { return list.size() >= (each ? count : 1); };
  if (info->guidArray.size() > count || info->inOtherFacilityArray.size() > count) return false;
  if (auto parent = facility.As<ParentAtlasFacility>(); parent && !parent->Configs.empty())
    for (size_t k = 0; k < info->guidArray.size(); ++k)
      if (!info->guidArray[k].empty() && (k >= info->configIndexArray.size() ||
                                          static_cast<size_t>(info->configIndexArray[k]) >= parent->Configs.size()))
        return false;
  return !info->spriteArray.empty() &&
         (!info->needCopyAllSprite || IndexesFit(info->spriteIndexArray, count, info->spriteArray.size())) &&
         holds(info->localScaleArray, info->needCopyAllScale) &&
         holds(info->localEulerAnglesArray, info->needCopyAllRotation) &&
         holds(info->flipArray, info->needCopyAllFlip) && holds(info->colorArray, info->needCopyAllColor) &&
         holds(info->enableArray, info->needCopyAllEnable) && holds(info->activeArray, info->needCopyAllActive) &&
         holds(info->orderArray, info->needCopyAllOrder);
}

Ref<SpriteDrawing> SpriteRepeatRender::CreateSpriteRenderer() {
  return SceneObject::Make("SpriteRenderer", Object())->Add<SpriteDrawing>();
}

void SpriteRepeatRender::AddSprite(size_t i) {
  auto of = [i](const auto& list, bool each) { return list[each ? i : 0]; };
  Ref<SpriteDrawing> drawing = _renderList.emplace_back(CreateSpriteRenderer());
  if (info->material) drawing->SetSharedMaterial(info->material);
  drawing->SetPictureAndResetSize(info->spriteArray[info->needCopyAllSprite ? info->spriteIndexArray[i] : 0]);
  drawing->GetTransform()->SetLocalPosition(info->localPositionArray[i]);
  drawing->GetTransform()->SetLocalAngles(of(info->localEulerAnglesArray, info->needCopyAllRotation));
  drawing->GetTransform()->SetLocalScale(of(info->localScaleArray, info->needCopyAllScale));
  const int flip = of(info->flipArray, info->needCopyAllFlip);
  drawing->SetFlipX(flip & 2);
  drawing->SetFlipY(flip & 1);
  drawing->SetTint(of(info->colorArray, info->needCopyAllColor));
  drawing->SetSortingOrder(of(info->orderArray, info->needCopyAllOrder));
  drawing->SetEnabled(of(info->enableArray, info->needCopyAllEnable));
  drawing->Object()->SetActive(of(info->activeArray, info->needCopyAllActive));
}

void SpriteRepeatRender::AddSubItemsToFacility() {
  Ref<ParentAtlasFacility> parent = facility.As<ParentAtlasFacility>();
  if (!parent || parent->Configs.empty()) return;
  for (auto& config : parent->Configs) config.subFacilitys.clear();
  for (size_t k = 0; k < info->guidArray.size(); ++k) {
    if (info->guidArray[k].empty()) continue;
    Ref<SubAtlasFacilityItem> item = _renderList[k]->Object()->Add<SubAtlasFacilityItem>();
    item->spRender = _renderList[k];
    item->fullGUID = info->guidArray[k];
    parent->Configs[info->configIndexArray[k]].subFacilitys.push_back(item);
  }
}

void SpriteRepeatRender::PassOtherFacilitySpritesToFacility() {
  std::vector<Ref<SpriteDrawing>> others;
  for (size_t k = 0; k < info->inOtherFacilityArray.size(); ++k)
    if (info->inOtherFacilityArray[k]) others.push_back(_renderList[k]);
  if (facility && !others.empty()) facility->SetOtherFacilitySpriteRenders(others);
}
