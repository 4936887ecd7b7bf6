#pragma once
#include "puzzle/play/panels/LevelPanelQueue.h"

/// What a won level has paid.
class ConstructPreSuccData : public LevelPanelData {
 public:
  bool IsDoubleActOpen = false;
  int FromValue = 0;
  int ToValue = 0;  // the limit may have cut the gain
  int AddValue = 0;
};
