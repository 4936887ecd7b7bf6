// What live events do while the player enters the home.
#include "events/ActivityManager.h"

// TODO: the events greet the player, and stop when he leaves.
void ActivityManager::OnPreConstructEnter() {}
void ActivityManager::ActivityEnterScreenplay(bool& hasScreenPlay) { hasScreenPlay |= RunActivityPlay(hasScreenPlay); }
bool ActivityManager::RunActivityPlay(bool) { return false; }
std::vector<Callback<bool()>> ActivityManager::GetPopupPanelList() { return {}; }
bool ActivityManager::OpenStartPanel(const std::string&) { return false; }
bool ActivityManager::PlayStartPlot(const std::string&, bool, Callback<void(bool, const std::string&)>, bool) {
  return false;
}
bool ActivityManager::PlayEndPlot(const std::string&, bool, Callback<void(bool, const std::string&)>) { return false; }
bool ActivityManager::PlaySummaryPlot(const std::string&) { return false; }
bool ActivityManager::StartLevelSuccessPlay(const std::string&) { return false; }
void ActivityManager::ClearActivityPlay() { _successQueueToRun.clear(); }
void ActivityManager::CallActivityPlotHandler(const std::string&) {}

bool ActivityManager::HandleStartPlay(bool) { return false; }
bool ActivityManager::HandleSummaryPlay(bool) { return false; }
bool ActivityManager::HandleActivitySelfScreenplay(bool) { return false; }
bool ActivityManager::HandleLevelSuccessPlayQueue(bool) { return false; }
bool ActivityManager::HandleActivitySelfCancelableScreenplay(bool) { return false; }
