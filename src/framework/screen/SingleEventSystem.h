#pragma once
#include "framework/Singleton.h"

/// Keeps the event system on its object through all scenes; the copy that a later scene brings goes.
class SingleEventSystem : public MarlowFramework::Singleton<SingleEventSystem> {};
