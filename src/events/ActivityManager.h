#pragma once
#include "framework/SimpleSingleton.h"

/// Knows all live events.
class ActivityManager : public SimpleSingleton<ActivityManager> {
 public:
  // TODO: the events greet the player at home, and stop when he leaves.
  void OnPreConstructEnter() {}
  void ActivityEnterScreenplay(bool&) {}
  void ClearActivityPlay() {}
  // TODO: makes them anew from the player's record, once there are live events.
  void InitActivityData() {}
  // TODO: the one of this id and kind.
  template <class T>
  Ref<T> GetActivity(const std::string&) {
    return nullptr;
  }
  // TODO: the registered event, when it is of that class.
  template <class T>
  Ref<T> GetActivity(const std::string&) const {
    return nullptr;
  }
  std::vector<Callback<bool()>> GetPopupPanelList() { return {}; }  // TODO: the events that have something to tell.
};
