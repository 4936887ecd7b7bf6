#pragma once
#include "framework/Singleton.h"

/// Keeps the UI's event system when the scene changes. If the new scene contains an event system of its own, that one
/// is destroyed.
class SingleEventSystem : public MarlowFramework::Singleton<SingleEventSystem> {};
