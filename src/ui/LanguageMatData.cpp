#include "ui/LanguageMatData.h"

namespace {

constexpr Colour White{1, 1, 1}, Black{0, 0, 0};

struct Look {
  std::string_view name;
  float faceDilate;
  Colour outline;
  float outlineWidth;
  Colour underlay;
  float underlayOffsetY, underlayDilate, underlaySoftness;
};
constexpr Look Looks[] = {
    {"FaceWhite", 0.4f, White, 0, White, 0, 0, 0},
    {"NoOutline", 0, White, 0, White, 0, 0, 0},
    {"OutlineBlue", 0.1f, {0.247f, 0.439f, 0.804f}, 0.25f, White, 0, 0, 0},
    {"OutlineBoldOrange", 0.1f, {0.737f, 0.368f, 0.015f}, 0.25f, {0.737f, 0.368f, 0.015f}, -1, 0, 0},
    {"OutlineBoldRed", 0.1f, {0.73f, 0.114f, 0}, 0.25f, {0.729f, 0.113f, 0}, 0, 0, 0},
    {"OutlineBoldWhite", 0.1f, White, 0.25f, {0.855f, 0.302f, 0}, -1, 0, 0},
    {"OutlineBrown", 0.1f, {0.953f, 0.537f, 0}, 0.25f, White, 0, 0, 0},
    {"OutlineDarkBrown", 0.1f, {0.896f, 0.482f, 0.257f}, 0.25f, {0.855f, 0.302f, 0}, -1, 0, 0},
    {"OutlineDownBrown", 0.1f, {0.749f, 0.266f, 0.113f}, 0.25f, {0.749f, 0.266f, 0.113f}, -1, 0, 0},
    {"OutlineDownOrange", 0.1f, {0.757f, 0.153f, 0.012f}, 0.25f, {0.756f, 0.153f, 0.0118f}, -1, 0, 0},
    {"OutlineDownRed", 0.1f, {0.717f, 0.231f, 0.075f}, 0.25f, {0.756f, 0.153f, 0.0118f}, -1, 1, 0},
    {"OutlineGreen", 0.1f, {0.0862f, 0.7098f, 0.172f}, 0.25f, White, 0, 0, 0},
    {"OutlineGrey", 0.1f, {0.286f, 0.286f, 0.286f}, 0.25f, White, 0, 0, 0},
    {"OutlineLightBlue", 0.1f, {0.275f, 0.698f, 0.725f}, 0.25f, White, 0, 0, 0},
    {"OutlineOrange", 0.1f, {0.78f, 0.16f, 0.051f}, 0.25f, White, 0, 0, 0},
    {"OutlinePink", 0.1f, {1, 0.184f, 0.725f}, 0.25f, White, 0, 0, 0},
    {"OutlinePurple", 0.1f, {0.545f, 0.145f, 0.784f}, 0.25f, White, 0, 0, 0},
    {"OutlineRed", 0.1f, {0.804f, 0.219f, 0.204f}, 0.25f, White, 0, 0, 0},
    {"OutlineWhite", 0.1f, White, 0.25f, White, 0, 0, 0},
    {"UnderlayBlackRadical", 0.1f, Black, 0.25f, Black, -1, 0.75f, 1},
    {"UnderlayBlack", 0.1f, White, 0, Black, -1, 0, 0.787f},
};

LanguageMatData Make(const Look& look, float faceDilate, float outlineWidth) {
  LanguageMatData data;
  data.FontMatName = look.name;
  data.FaceDilate = faceDilate;
  data.OutlineColor = look.outline;
  data.OutlineWidth = outlineWidth;
  data.UnderlayColor = look.underlay;
  data.UnderlayOffsetY = look.underlayOffsetY;
  data.UnderlayDilate = look.underlayDilate;
  data.UnderlaySoftness = look.underlaySoftness;
  return data;
}

LanguageMatData Make(std::string_view name, float faceDilate, float outlineWidth = 0) {
  return Make(*std::ranges::find(Looks, name, &Look::name), faceDilate, outlineWidth);
}

}  // namespace

std::vector<LanguageMatData> LanguageMatData::CreateAll() {
  std::vector<LanguageMatData> all;
  for (const Look& look : Looks) all.push_back(Make(look, look.faceDilate, look.outlineWidth));
  return all;
}

LanguageMatData LanguageMatData::CreateFaceWhite(float faceDilate) { return Make("FaceWhite", faceDilate); }
LanguageMatData LanguageMatData::CreateNoOutline() { return Make("NoOutline", 0); }
LanguageMatData LanguageMatData::CreateOutlineBlue(float faceDilate, float outlineWidth) {
  return Make("OutlineBlue", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineBoldOrange(float faceDilate, float outlineWidth) {
  return Make("OutlineBoldOrange", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineBoldRed(float faceDilate, float outlineWidth) {
  return Make("OutlineBoldRed", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineBoldWhite(float faceDilate, float outlineWidth) {
  return Make("OutlineBoldWhite", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineBrown(float faceDilate, float outlineWidth) {
  return Make("OutlineBrown", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineDarkBrown(float faceDilate, float outlineWidth) {
  return Make("OutlineDarkBrown", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineDownBrown(float faceDilate, float outlineWidth) {
  return Make("OutlineDownBrown", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineDownOrange(float faceDilate, float outlineWidth) {
  return Make("OutlineDownOrange", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineDownRed(float faceDilate, float outlineWidth) {
  return Make("OutlineDownRed", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineGreen(float faceDilate, float outlineWidth) {
  return Make("OutlineGreen", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineGrey(float faceDilate, float outlineWidth) {
  return Make("OutlineGrey", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineLightBlue(float faceDilate, float outlineWidth) {
  return Make("OutlineLightBlue", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineOrange(float faceDilate, float outlineWidth) {
  return Make("OutlineOrange", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlinePink(float faceDilate, float outlineWidth) {
  return Make("OutlinePink", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlinePurple(float faceDilate, float outlineWidth) {
  return Make("OutlinePurple", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineRed(float faceDilate, float outlineWidth) {
  return Make("OutlineRed", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateOutlineWhite(float faceDilate, float outlineWidth) {
  return Make("OutlineWhite", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateUnderlayBlackRadical(float faceDilate, float outlineWidth) {
  return Make("UnderlayBlackRadical", faceDilate, outlineWidth);
}
LanguageMatData LanguageMatData::CreateUnderlayBlack(float faceDilate) { return Make("UnderlayBlack", faceDilate); }
