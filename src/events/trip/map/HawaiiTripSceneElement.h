#pragma once
#include "events/trip/map/HawaiiTripDrawable.h"

/// Something that is built along the road, with its effects as children.
class HawaiiTripSceneElement : public HawaiiTripClickDrawable {
 public:
  void Unlock(bool speedUp, Callback<void()> onComplete);
  void OnClick() override;
  void PlayHitSoundFX();

  // Names of sounds, or empty.
  std::string BuildEventType;
  std::string HitEventType;
  std::vector<Ref<SceneObject>> ChildFxNodes;
  bool Unlocked = false;

 protected:
  void OnWake() override;

 private:
  void ShowEffects();
};
