#pragma once
#include "framework/SimpleSingleton.h"

/// The panels after a win.
class SuccessPanelManager : public SimpleSingleton<SuccessPanelManager> {
 public:
  // TODO: shows them, and leaves the scene after the last.
  void OpenSuccessPanel() {}
};
