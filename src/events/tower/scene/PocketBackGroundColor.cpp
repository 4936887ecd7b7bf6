/*
 * Colours the sky to match the scroll position. OnScroll() finds the group of the floor
 * `firstIndex`, gives the shader the colours of this group and its two neighbours, and computes
 * where the gradients between them begin and end. Init() must run before that, because it creates
 * the material that OnScroll() writes to.
 */
#include "events/tower/scene/PocketBackGroundColor.h"

#include "config/sheets/events/PocketGroupInfoSheet.h"
#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "engine/ui/Image.h"
#include "events/ActivityUtil.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"

void PocketBackGroundColor::Init() {
  PocketBuildingSceneLocator::GetService().RegisterMoveService(this);
  const auto image = Object()->Get<Image>();
  // A copy of its own, so that other images with the same material keep their colours.
  _bgColorMat = image->SharedMaterial()->Copy();
  image->SetSharedMaterial(_bgColorMat);
}

void PocketBackGroundColor::DeInit() { PocketBuildingSceneLocator::GetService().CancelMoveService(this); }

Colour PocketBackGroundColor::GetHexColor(const std::string& hexStr) {
  if (const Colour* known = _hexColorMapCache.Find(hexStr)) return *known;
  return _hexColorMapCache[hexStr] = ActivityUtil::HexStrToColor(hexStr);
}

void PocketBackGroundColor::OnScroll(int firstIndex, float firstOffset, float elementSize) {
  const auto floors = PocketBuildingActivity::GetLayerConf();
  const auto groups = PocketBuildingActivity::GetGroupConf();
  const auto floor = floors->GetPocketLayerInfoData(firstIndex);
  const auto group = floor ? groups->GetPocketGroupInfoData(floor->GroupId) : nullptr;
  const auto together = group ? floors->GetGroupLayersByGroupId(group->GroupId) : nullptr;
  if (!together) return;

  static const ParamKey Colours[] = {Params::Of("_Color1"), Params::Of("_Color2"), Params::Of("_Color3")};
  static const ParamKey Offsets = Params::Of("_Offsets");
  for (const int side : {-1, 0, 1}) {
    const auto* shown = groups->DataDict.Find(group->GroupId + side);
    // If there is no group with the neighbouring number, the group's own colour is used, so no
    // gradient is visible on that side.
    _bgColorMat->SetColour(Colours[side + 1], GetHexColor((shown ? *shown : group)->BackGroundColor));
  }
  // Positions for the shader: 0 is the lower edge of the image, 1 is its upper edge.
  const float height = Object()->Get<Rectangle>()->Size().y, one = elementSize / height;
  // `top` is the upper edge of floor `firstIndex`. Height 2000, element size 400 and offset 300
  // give one = 0.2 and top = 0.85. If this is floor 6 in a group of floors 4 to 8, lower = 0.85 -
  // 3 * 0.2 = 0.25 and upper = 0.25 + 5 * 0.2 = 1.25. The group's list must start with its lowest
  // floor and have no gaps.
  const float top = (height - firstOffset) / height, blend = one * static_cast<float>(GradientOffset);
  const float lower = top + one * static_cast<float>(together->front()->LayerIndex - firstIndex - 1);
  const float upper = lower + one * static_cast<float>(together->size());
  _bgColorMat->SetVector(Offsets, {lower - blend, lower + blend, upper - blend, upper + blend});
}
