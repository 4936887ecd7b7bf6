// Routines on both sides: a script's function that runs over many steps is one for C++.
#pragma once
#include "engine/core/time/Routine.h"
#include "engine/script/Machine.h"

namespace engine::script {

bool IsRoutine(const TypeInfo& type);

/// Takes over a routine of C++, or makes one of a script's function or coroutine.
bool ReadRoutine(lua_State* thread, int place, Routine& to);
/// Runs a step of a script. One that it does not let end is the last.
using Around = std::function<void(const std::function<void()>& step)>;
/// Takes a function and its arguments from the top. It runs when the routine does.
Routine TakeAsRoutine(lua_State* thread, int arguments, Around around = {});

}  // namespace engine::script
