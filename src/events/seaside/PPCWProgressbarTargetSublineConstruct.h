#pragma once
#include "ui/widgets/PPCWSimpleProgressbar.h"

namespace engine {
class Animator;
class Button;
class Image;
}  // namespace engine

/// A level that brings something, on the bar of the main panel. A tap leads to that.
class PPCWProgressbarTargetSublineConstruct : public PPCWSimpleProgressbarTarget {
 public:
  void Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc) override;
  /// It looks the same before and after.
  void SetState(bool) override {}
  void SetGraphic(const std::string& iconPath) override;
  void SetOnClick(Callback<void()> onClick) override;
  /// Transparent until the picture has come.
  static void LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image);

  std::string TargetStringPrefixKey;
  Ref<Image> TargetImage;
  Ref<Button> ClickButton;
  Ref<Animator> TargetAnimator;
  std::string ClickAnimName;
};
