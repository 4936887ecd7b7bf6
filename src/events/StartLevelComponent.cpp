#include "events/StartLevelComponent.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"

void StartLevelComponentBase::Init() {
  if (ClickButton && ComponentUsage == EStartLevelComponentUsage::StartLevel)
    ClickButton->Clicked.Add({this, &StartLevelComponentBase::OnClick});
}

void StartLevelComponentBase::PlayAnim(const std::string& state) {
  if (NodeAnimator) NodeAnimator->PlayState(state);
}
