#include "events/seaside/PPCWProgressbarTargetSublineConstruct.h"

#include "engine/files/text/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/courtyard/DecorationCell.h"

void PPCWProgressbarTargetSublineConstruct::Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc) {
  PPCWSimpleProgressbarTarget::Init(targetValue, maxValue, std::move(getXPosFunc));
  const std::string prefix = TranslateManager::Instance()->Translate(TargetStringPrefixKey);
  PanelPart::Show(TargetNumText, Format("{0} {1}", prefix, targetValue));
}

void PPCWProgressbarTargetSublineConstruct::SetGraphic(const std::string& iconPath) {
  LoadIconSpriteAsync(iconPath, TargetImage);
}

void PPCWProgressbarTargetSublineConstruct::LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image) {
  DecorationCell::LoadIconSpriteAsync(iconPath, image);
}

void PPCWProgressbarTargetSublineConstruct::SetOnClick(Callback<void()> onClick) {
  if (!ClickButton) return;
  ClickButton->Clicked.Add([marker = Ref(this), onClick] {
    onClick();
    if (marker && marker->TargetAnimator) marker->TargetAnimator->PlayState(marker->ClickAnimName);
  });
}
