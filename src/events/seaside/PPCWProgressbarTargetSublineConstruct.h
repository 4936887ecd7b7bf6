#pragma once
#include "ui/widgets/PPCWSimpleProgressbar.h"

namespace engine {
class Animator;
class Button;
class Image;
}  // namespace engine

/// Marker on the main panel's progress bar, for a level whose reward is a decoration. A tap scrolls to the decoration.
class PPCWProgressbarTargetSublineConstruct : public PPCWSimpleProgressbarTarget {
 public:
  void Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc) override;
  /// Does nothing: the marker looks the same before and after its level is won.
  void SetState(bool) override {}
  void SetGraphic(const std::string& iconPath) override;
  void SetOnClick(Callback<void()> onClick) override;
  /// The image stays transparent until the picture is loaded.
  static void LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image);

  std::string TargetStringPrefixKey;
  Ref<Image> TargetImage;
  Ref<Button> ClickButton;
  Ref<Animator> TargetAnimator;
  std::string ClickAnimName;
};
