#pragma once
#include "framework/Singleton.h"

/// The effects that play in the home.
class FxManager : public MarlowFramework::Singleton<FxManager> {
 public:
  void UpdateLogic() {}  // TODO: ends the effects that have finished.
};
