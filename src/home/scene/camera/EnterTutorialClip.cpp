#include "home/scene/camera/EnterTutorialClip.h"

#include "ui/tutorial/TutorialManager.h"

void EnterTutorialBehaviour::OnGraphStart(Ref<Director>) {
  TutorialManager::Instance()->CheatStartTutorial(TutorialId);
}

Shared<ClipBehaviour> EnterTutorialClip::CreatePlayable(Ref<Director>) const {
  auto behaviour = std::make_shared<EnterTutorialBehaviour>();
  behaviour->TutorialId = TutorialId;
  return behaviour;
}
