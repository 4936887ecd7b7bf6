// The inside of the script machine, for the sources of this room.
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

/// Where C++ stands in the machine: the thread of the script that called it. The machine is made on first use.
lua_State* State();

/// Notes the thread that called C++ until it returns.
class Entered {
 public:
  explicit Entered(lua_State* thread) : _before(std::exchange(_now, thread)) {}
  Entered(const Entered&) = delete;
  ~Entered() { _now = _before; }

 private:
  friend lua_State* State();
  static inline lua_State* _now = nullptr;
  lua_State* _before;
};

/// Puts the text of the error that is being handled on top of the stack.
void PushError(lua_State* thread);
/// What a script does that ends nothing, but may be a slip: one line in the log for each place in a script.
void TellOnce(lua_State* thread, LogKind kind, const std::string& text);
/// Lua's own error, with the text on top.
int Raise(lua_State* thread);

/// Everything that Lua can call goes through here, or an error of C++ would leave its coroutine running for ever. The
/// error is raised behind the catch block, whose own memory it would skip.
template <Function Body>
int Entry(lua_State* thread) {
  {
    Entered here(thread);
    try {
      return Body(thread);
    } catch (...) {
      PushError(thread);
    }
  }
  return Raise(thread);
}

/// Leaves the stack as it was, also on errors, and has room for what a step pushes meanwhile.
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

/// A call from C++ into a script: push the function, then its arguments, then Run.
class ScriptCall {
 public:
  explicit ScriptCall(lua_State* thread);
  ScriptCall(const ScriptCall&) = delete;
  ~ScriptCall();
  /// How many have been pushed.
  int Arguments() const;
  /// The place of the first result. Results as many as given, or all of them when that is negative.
  int Run(int results);

  /// Things that are lent for one call are used up when it returns.
  struct Loan {
    size_t depth = 0;
    uint64_t number = 0;
    bool Over() const;
  };
  static Loan Lend();

 private:
  StackMark _mark;
  lua_State* _thread;
};

/// Raised as error({ "text" }), for whoever has called. All others are slips.
struct MeantError : ScriptError {
  using ScriptError::ScriptError;
};
/// Ends a coroutine that failed, and throws its error with the lines that were under way there.
[[noreturn]] void ThrowFailureOf(lua_State* coroutine);

/// Takes the top of the stack and keeps it.
std::shared_ptr<const ScriptHold> Keep(lua_State* thread);
void PushHeld(lua_State* thread, const ScriptHold* held);  // nil for none

/// What lies on the stack from a place on.
ScriptResults TakeResults(lua_State* thread, int first);

/// Replaces a thing and a key, on top, by what a script would read there.
void ReadKey(lua_State* thread);
/// Takes a key and a value from the top and writes them as a script would.
void WriteKey(lua_State* thread, int thing);

/// Compiles text, never compiled code, and leaves the function on top.
void Compile(lua_State* thread, std::string_view text, const std::string& name);

/// What each source of this room adds to a new machine.
void OpenModules(lua_State* thread);
void OpenItems(lua_State* thread);
void OpenNames(lua_State* thread);
void OpenOverrides(lua_State* thread);
void OpenSearch(lua_State* thread);
void RememberLibraries(lua_State* thread);

/// What scripts have brought since then.
void EndModules(lua_State* thread);
void EndOverrides();

}  // namespace engine::script
