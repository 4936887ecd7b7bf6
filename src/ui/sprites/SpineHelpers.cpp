#include "ui/sprites/SpineHelpers.h"

bool SpineAnimationHelper::HasAnimation(Ref<Skeleton> spine, const std::string& animName) {
  return spine && spine->HasAnimation(animName);
}

void SpineLiveSwitch::SwitchSpine(const std::string& AssetName) {
  for (const Asset<SkeletonData>& figure : SpineAssets)
    if (figure && figure->Name() == AssetName) return SwitchSpine(figure);
}

void SpineLiveSwitch::SwitchSpine(Asset<SkeletonData> targetAsset) {
  if (!targetAsset) return;
  if (!spineAnimation) {
    spineAnimation = Object()->Get<Skeleton>();
    if (!spineAnimation) return;
    DefaultAsset = spineAnimation->Data();
  }
  if (spineAnimation->Data() == targetAsset) return;
  Log::Info("SpineLiveSw {0} At {1}", Object()->Name(), targetAsset->Name());
  spineAnimation->SetData(std::move(targetAsset));
  spineAnimation->Initialise(true);
}

void SpineLiveSwitch::SwitchToDefalut() {
  Log::Info("SpineLiveSw to Default");
  SwitchSpine(DefaultAsset);
}

void SpineSetAnimation::SetAnimation(const std::string& animName) {
  target->Initialise(false);
  target->SwitchAnimation(animName);
}

void SpineSetAnimation::SetAnimationLoop() { target->SetLoops(true); }

void SpineSetAnimation::SetAnimationNotLoop() { target->SetLoops(false); }
