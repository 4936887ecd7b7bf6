#pragma once
#include "services/audio/WwiseAudioManager.h"

/// The fixed values of the construction event.
class ConstructActivityConfiger {
 public:
  static std::string GetActId() { return ""; }  // TODO: the event that was set up last
  static WwiseAudioManager::EventType GetSoundPopUpPanel() {
    return WwiseAudioManager::EventType::PopUpWindow_Open_LNY;
  }
};
