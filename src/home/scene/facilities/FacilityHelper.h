#pragma once

namespace engine {
class Drawing;
class SpriteDrawing;
}  // namespace engine

class FacilityHelper {
 public:
  static constexpr float AtOnce = 0.001f;  // seconds of a fade that looks immediate

  /// Returns true if the name ends with "_" and a style.
  static bool IsFacilityNameRepairable(const std::string& name);
  /// Returns true if the name ends with "_", so that a style must be appended to it.
  static bool IsRepairableForFacilityPrefixName(const std::string& name);
  /// Returns true if the name ends with "_0", which means the broken state.
  static bool IsFacilityNameOld(const std::string& name);
  static bool ShowsTrash(Ref<SpriteDrawing> drawing);
  /// Fades a drawing to an alpha. The drawing gets its own copy of the material only if its alpha has to change,
  /// because each copy costs a draw call.
  static void FadeAlpha(Ref<Drawing> drawing, float alpha, float duration);
};
