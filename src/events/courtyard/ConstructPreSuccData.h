#pragma once
#include "puzzle/play/panels/LevelPanelQueue.h"

/// The tokens that a won level has given.
class ConstructPreSuccData : public LevelPanelData {
 public:
  bool IsDoubleActOpen = false;
  int FromValue = 0;
  int ToValue = 0;  // may be less than FromValue + AddValue, because tokens have a maximum
  int AddValue = 0;
};
