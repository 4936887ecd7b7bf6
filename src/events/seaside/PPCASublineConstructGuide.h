#pragma once
#include "events/seaside/SublineConstructInvitation.h"

/// Tells how the event is played.
class PPCASublineConstructGuide : public SublineConstructInvitation {
 public:
  PPCASublineConstructGuide()
      : SublineConstructInvitation("onQuit", SensorsConstant::EActUiClick::SublineConstructGuideStartLevel) {}
};
