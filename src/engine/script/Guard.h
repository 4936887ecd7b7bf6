// What the build puts before every source of the game, for the guards in its operations.
#pragma once
#include "engine/script/Slot.h"

namespace engine {

template <auto Operation>
constinit std::atomic<AnyFunction> Slot<Operation>::to = nullptr;

}  // namespace engine
