#pragma once
#include "events/ActivityBase.h"

/// The double days: while this event is open, won levels give twice as many tokens in the courtyard event.
class ConstructDoubleActivity : public ActivityBase, public INetStateActivity {};
