#include "home/scene/camera/CamControlClip.h"

#include "engine/motion/Director.h"
#include "home/scene/camera/VCamManager.h"

void CamControlBehaviour::ProcessFrame(float weight) {
  if (clipPlayed || weight <= 0) return;
  clipPlayed = true;
  VCamManager::Instance()->SetFocusTarget(TargetTrans, false, false, LensSize);
}

Shared<ClipBehaviour> CamControlClip::CreatePlayable(Ref<Director> director) const {
  auto behaviour = std::make_shared<CamControlBehaviour>();
  if (Ref<SceneObject> target = director->Resolve(TargetTrans)) behaviour->TargetTrans = target->GetTransform();
  if (LensSize > 0) behaviour->LensSize = LensSize;
  return behaviour;
}
