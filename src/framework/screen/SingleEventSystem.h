#pragma once
#include "framework/Singleton.h"

/// Keeps the UI's event system when the scene changes. If a new scene contains another one, that copy is destroyed.
class SingleEventSystem : public MarlowFramework::Singleton<SingleEventSystem> {};
