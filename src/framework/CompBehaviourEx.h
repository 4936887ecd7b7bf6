#pragma once
#include "engine/core/objects/Component.h"

/// Base of the views of a puzzle scene.
class CompBehaviourEx : public Component {
 public:
  template <class... A>
  void Assert(bool, const A&...) {}
  template <class... A>
  void FrameLog(const std::string&, const A&...) {}
  bool IsAndroidHomePressed();
  bool IsAndroidReturnPressed();
};
