#pragma once
#include "events/seaside/SublineConstructInvitation.h"
#include "services/audio/WwiseAudioManager.h"

/// Shows the home with all decorations that the player can win in the event's levels.
class PPCASublineConstructPreviewAll : public SublineConstructInvitation {
 public:
  PPCASublineConstructPreviewAll()
      : SublineConstructInvitation("onFinish", SensorsConstant::EActUiClick::SublineConstructPreviewStartLevel) {}
  void UiOnEnterStart() override { WwiseAudioManager::Instance()->PostEvent(SoundType); }

  WwiseAudioManager::EventType SoundType = WwiseAudioManager::EventType::None;
};
