#pragma once
#include "framework/SimpleSingleton.h"

/// The flags that tutorials set and others ask.
class TutorialBlackBoard : public SimpleSingleton<TutorialBlackBoard> {
 public:
  // TODO: locks and unlocks the tools by the level, once there are tutorials.
  void FetchServerDataReSetFlag(int) {}
  // TODO: whether a tutorial has set it.
  bool HasFlag(const std::string&) const { return false; }
};
