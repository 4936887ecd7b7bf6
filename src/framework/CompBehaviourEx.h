#pragma once
#include "engine/core/objects/Component.h"

/// Base class of the views in a puzzle scene.
class CompBehaviourEx : public Component {
 public:
  // Assert() and FrameLog() do nothing. They only exist because scripts may call them.
  void Assert(bool) {}
  void FrameLog(const std::string&) {}
  bool IsAndroidHomePressed();
  bool IsAndroidReturnPressed();
};
