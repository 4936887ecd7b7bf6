#pragma once
#include "events/seaside/SublineConstructInvitation.h"

/// Explains how the event is played.
class PPCASublineConstructGuide : public SublineConstructInvitation {
 public:
  PPCASublineConstructGuide()
      : SublineConstructInvitation("onQuit", SensorsConstant::EActUiClick::SublineConstructGuideStartLevel) {}
};
