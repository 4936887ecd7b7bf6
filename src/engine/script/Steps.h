// Converts between C++ routines and Lua coroutines: a script function that runs over several frames is a Routine in
// C++.
#pragma once
#include "engine/core/time/Routine.h"
#include "engine/script/Machine.h"

namespace engine::script {

bool IsRoutine(const TypeInfo& type);

/// Reads a Routine: one that C++ has given to the script, or a new one that runs a Lua function or coroutine. Returns
/// false for other types.
bool ReadRoutine(lua_State* thread, int place, Routine& to);
/// A wrapper around each step of a script's coroutine, for example to catch its errors. It must call `step`, which
/// throws if the script fails. If the wrapper catches the exception, the routine just ends.
using StepWrapper = std::function<void(const std::function<void()>& step)>;
/// Pops a Lua function and its arguments, and returns a routine that calls the function when it starts.
Routine PopAsRoutine(lua_State* thread, int argumentCount, StepWrapper wrapStep = {});

}  // namespace engine::script
