#include "events/StartLevelComponent.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "ui/behaviours/ButtonAnimation.h"

/// After a level it leads nowhere, so it does not answer the finger.
void StartLevelComponentBase::Init() {
  if (!ClickButton) return;
  if (ComponentUsage == EStartLevelComponentUsage::StartLevel)
    return ClickButton->Clicked.Add({this, &StartLevelComponentBase::OnClick});
  ClickButton->SetEnabled(false);
  if (const auto animation = ClickButton->Object()->Get<ButtonAnimation>()) animation->SetEnabled(false);
}

void StartLevelComponentBase::PlayAnim(const std::string& state) {
  if (NodeAnimator) NodeAnimator->PlayState(state);
}
