#pragma once
#include "framework/Singleton.h"

// TODO: with all that is known of a screenplay before it plays.
class ScreenplayInfo {
 public:
  std::vector<std::string> ActorNameList;
  std::vector<std::string> FacilityList;
};

// TODO: plays the screenplays. So far each ends as one whose template is missing.
class ScreenplayManager : public MarlowFramework::Singleton<ScreenplayManager> {
 public:
  void LoadScreenplayInfo() {}
  void StartScreenplay(const std::string& name, Callback<void(bool, const std::string&)> onComplete = {}) {
    onComplete(true, name);
  }
  Shared<const ScreenplayInfo> GetScreenplayInfo(const std::string&) const { return nullptr; }
  PROPERTY bool IsBlockScreenplay() const { return false; }
  void BroadcastEvent(const std::string&) {}
  void ClearScreenplay() {}
  void DoPause() {}
  void DoResume() {}
};
