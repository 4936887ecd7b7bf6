#pragma once
#include "events/ActivityBase.h"

/// The days on which the construction event pays twice.
class ConstructDoubleActivity : public ActivityBase, public INetStateActivity {};
