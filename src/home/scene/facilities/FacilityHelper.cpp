/*
 * Reads a facility's state from the ending of a name, where "_0" stands for broken, and fades
 * single drawings with a tween that is named after the drawing's id.
 */
#include "home/scene/facilities/FacilityHelper.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/tweens/Tweens.h"
#include "home/progress/RepairData.h"

bool FacilityHelper::IsFacilityNameRepairable(const std::string& name) {
  std::string style;
  return RepairData::SearchDecStyle(name, style);
}

bool FacilityHelper::IsRepairableForFacilityPrefixName(const std::string& name) { return name.ends_with('_'); }

bool FacilityHelper::IsFacilityNameOld(const std::string& name) { return name.ends_with("_0"); }

bool FacilityHelper::ShowsTrash(Ref<SpriteDrawing> drawing) {
  return drawing && drawing->Picture() && IsFacilityNameOld(drawing->Picture()->Name());
}

void FacilityHelper::FadeAlpha(Ref<Drawing> drawing, float alpha, float duration) {
  if (!drawing || !drawing->SharedMaterial()) return;
  const std::string name = fmt::format("FacilityFade{}", drawing->Id());
  // The earlier fade is stopped before the alpha is compared. A fade that has just begun may still
  // show the target alpha, and would otherwise run on after the early return.
  tweens::StopNamed(name);
  if (drawing->SharedMaterial()->MainColour().a == alpha) return;
  Asset<Material> own = drawing->EnsureOwnMaterial();
  auto set = [own](float value) {
    Colour colour = own->MainColour();
    colour.a = value;
    own->SetMainColour(colour);
  };
  tweens::Change(drawing->Object(), [own] { return own->MainColour().a; }, set, alpha, duration).Named(name);
}
