#pragma once
#include "framework/SimpleSingleton.h"

// TODO: leads through the choice of a decoration.
class RepairManager : public SimpleSingleton<RepairManager> {
 public:
  bool hasDataChanged = false;  // since the last upload
};
