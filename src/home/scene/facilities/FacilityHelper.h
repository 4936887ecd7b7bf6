#pragma once

namespace engine {
class Drawing;
class SpriteDrawing;
}  // namespace engine

class FacilityHelper {
 public:
  static constexpr float AtOnce = 0.001f;  // seconds of a fade that nobody is to see

  /// It ends in "_" and a style.
  static bool IsFacilityNameRepairable(const std::string& name);
  /// A style is yet to follow it.
  static bool IsRepairableForFacilityPrefixName(const std::string& name);
  static bool IsFacilityNameOld(const std::string& name);
  static bool ShowsTrash(Ref<SpriteDrawing> drawing);
  /// Through a material of its own, which it gets only when its alpha has to change: a copy costs a draw call.
  static void FadeAlpha(Ref<Drawing> drawing, float alpha, float duration);
};
