#pragma once
#include "framework/Singleton.h"

// TODO: plays the screenplays. So far each ends as one whose template is missing.
class ScreenplayManager : public MarlowFramework::Singleton<ScreenplayManager> {
 public:
  void LoadScreenplayInfo() {}
  void StartScreenplay(const std::string& name, Callback<void(bool, const std::string&)> onComplete = {}) {
    onComplete(true, name);
  }
  void ClearScreenplay() {}
  void DoPause() {}
  void DoResume() {}
};
