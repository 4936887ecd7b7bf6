#pragma once
#include "framework/SimpleSingleton.h"

class PuzzleBlockInstance;

/// The flags that tutorials set and others ask.
class TutorialBlackBoard : public SimpleSingleton<TutorialBlackBoard> {
 public:
  // TODO: locks and unlocks the tools by the level, once there are tutorials.
  void FetchServerDataReSetFlag(int) {}
  // TODO: as the running tutorial says.
  static bool HasFlag(const std::string&) { return false; }
  static bool IsBlockCanClick(PuzzleBlockInstance*) { return true; }
};
