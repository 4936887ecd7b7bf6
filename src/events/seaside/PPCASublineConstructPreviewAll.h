#pragma once
#include "events/seaside/SublineConstructInvitation.h"
#include "services/audio/WwiseAudioManager.h"

/// The home as it will be with all that the levels bring.
class PPCASublineConstructPreviewAll : public SublineConstructInvitation {
 public:
  PPCASublineConstructPreviewAll()
      : SublineConstructInvitation("onFinish", SensorsConstant::EActUiClick::SublineConstructPreviewStartLevel) {}
  void UiOnEnterStart() override { WwiseAudioManager::Instance()->PostEvent(SoundType); }

  WwiseAudioManager::EventType SoundType = WwiseAudioManager::EventType::None;
};
