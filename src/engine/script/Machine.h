// Internal helpers of engine/script: access to the Lua state, calls into scripts, and errors.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/Log.h"
#include "engine/script/ScriptFunction.h"

struct lua_State;

namespace engine::script {

using Function = int (*)(lua_State*);

/// Returns the Lua thread that C++ must use: the coroutine that has called C++, or the main thread. Creates the Lua
/// state on first use.
lua_State* CurrentLuaThread();

/// While this object exists, CurrentLuaThread() returns `thread`, the coroutine that has called C++.
class ScriptCallScope {
 public:
  explicit ScriptCallScope(lua_State* thread) : _outerThread(std::exchange(_currentThread, thread)) {}
  ScriptCallScope(const ScriptCallScope&) = delete;
  ~ScriptCallScope() { _currentThread = _outerThread; }

 private:
  friend lua_State* CurrentLuaThread();
  static inline lua_State* _currentThread = nullptr;
  lua_State* _outerThread;
};

/// Pushes the text of the C++ exception that is being handled. Only call this inside a catch block.
void PushExceptionText(lua_State* thread);
/// Logs a problem that doesn't stop the script. The same problem at the same line of a script is logged only once.
void LogOnce(lua_State* thread, LogKind kind, const std::string& text);
/// Raises a Lua error. Its text is on top of the stack.
int RaiseLuaError(lua_State* thread);

/// Wraps every C++ function that Lua calls, and turns C++ exceptions into Lua errors. Without this, an exception would
/// leave the coroutine in the state "running" for ever. RaiseLuaError() never returns, so it is called after the catch
/// block, when the exception has already been destroyed.
template <Function Body>
int CallWithLuaErrors(lua_State* thread) {
  {
    ScriptCallScope here(thread);
    try {
      return Body(thread);
    } catch (...) {
      PushExceptionText(thread);
    }
  }
  return RaiseLuaError(thread);
}

/// Restores the height of the Lua stack at the end of the scope, also after an exception. Reserves `room` free places
/// on the stack.
class StackMark {
 public:
  explicit StackMark(lua_State* thread, int room = 20);
  StackMark(const StackMark&) = delete;
  ~StackMark();
  int Top() const { return _top; }

 private:
  lua_State* _thread;
  int _top;
};

/// Calls a script function from C++: push the function, then its arguments, then call Run().
class ScriptCall {
 public:
  explicit ScriptCall(lua_State* thread);
  ScriptCall(const ScriptCall&) = delete;
  ~ScriptCall();
  /// Returns the number of arguments that have been pushed.
  int PushedArgumentCount() const;
  /// Calls the function and returns the stack index of the first result. `results` is the number of results, or
  /// negative for all of them. Throws ScriptError.
  int Run(int results);

  /// Identifies a call from C++ into a script. Some objects are lent to the script for this call only. They store a
  /// Loan, and become invalid for the script when its HasEnded() returns true.
  struct Loan {
    size_t depth = 0;
    uint64_t number = 0;
    bool HasEnded() const;
  };
  static Loan CurrentCall();

 private:
  StackMark _mark;
  lua_State* _thread;
};

/// An error that a script has raised on purpose, with error({ "text" }), for its C++ caller. Any other ScriptError is a
/// mistake in a script.
struct IntentionalError : ScriptError {
  using ScriptError::ScriptError;
};
/// Resets a coroutine that has failed, and throws its error with the stack trace.
[[noreturn]] void ThrowFailureOf(lua_State* coroutine);

/// Pops the top of the stack and returns a reference that keeps this value alive.
std::shared_ptr<const ScriptReference> PopReference(lua_State* thread);
void PushHeld(lua_State* thread, const ScriptReference* held);  // pushes nil if `held` is null

/// Returns the values from stack index `first` to the top.
ScriptResults CollectResults(lua_State* thread, int first);

/// Replaces the object and the key on top of the stack with object[key], including metamethods.
void ReplaceObjectAndKeyWithValue(lua_State* thread);
/// Pops a key and a value and assigns them: object[key] = value, including metamethods. `objectIndex` is the stack
/// index of the object.
void PopKeyAndValueInto(lua_State* thread, int objectIndex);

/// Compiles source text and pushes the function. Rejects precompiled code, because Lua doesn't check that it is valid.
void CompileAndPush(lua_State* thread, std::string_view text, const std::string& name);

/// Each of the functions below prepares a new Lua state for one source file of engine/script.
void SetUpModules(lua_State* thread);
void SetUpItems(lua_State* thread);
void RegisterClassGlobals(lua_State* thread);
void RegisterOverrideFunction(lua_State* thread);
void RegisterSearchFunctions(lua_State* thread);
void SaveInitialGlobals(lua_State* thread);

/// ResetGlobalsAndModules() restores the globals and modules that scripts have changed since the Lua state was created.
/// RemoveAllOverrides() removes all overrides.
void ResetGlobalsAndModules(lua_State* thread);
void RemoveAllOverrides();

}  // namespace engine::script
