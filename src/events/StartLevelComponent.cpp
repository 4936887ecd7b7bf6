#include "events/StartLevelComponent.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "ui/behaviours/ButtonAnimation.h"

void StartLevelComponentBase::Init() {
  if (!ClickButton || ComponentUsage != EStartLevelComponentUsage::StartLevel) return;
  ClickButton->Clicked.Add({this, &StartLevelComponentBase::OnClick});
  ClickButton->SetEnabled(true);
  if (const auto animation = ClickButton->Object()->Get<ButtonAnimation>()) animation->SetEnabled(true);
}

void StartLevelComponentBase::PlayAnim(const std::string& state) {
  if (NodeAnimator) NodeAnimator->PlayState(state);
}
