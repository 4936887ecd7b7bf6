#pragma once
#include "events/trip/map/HawaiiTripDrawable.h"

/// An object that is built beside the road during the trip. The object's children are its effects.
class HawaiiTripSceneElement : public HawaiiTripClickDrawable {
 public:
  void Unlock(bool speedUp, Callback<void()> onComplete);
  void OnClick() override;
  void PlayHitSoundFX();

  // Names of WwiseAudioManager::EventType, or empty for no sound.
  std::string BuildEventType;
  std::string HitEventType;
  std::vector<Ref<SceneObject>> ChildFxNodes;
  bool Unlocked = false;

 protected:
  void OnWake() override;

 private:
  void ShowEffects();
};
