#include "engine/script/Steps.h"

#include <lua.h>

#include "engine/core/time/Running.h"
#include "engine/script/Items.h"
#include "engine/script/Scripts.h"

namespace engine {
namespace script {
namespace {

/// What a script's coroutine waits for after one step.
struct Step {
  bool ended = false;
  Routine routine;
  Awaitable awaited;
  std::optional<Wait> wait;
};

Step Resume(const ScriptReference& held, int argumentCount) {
  lua_State* thread = CurrentLuaThread();
  const ScriptCall call(thread);  // while this exists, the script can use copies that contain plain pointers
  PushHeld(thread, &held);
  lua_State* coroutine = lua_tothread(thread, -1);
  int count = 0, status = lua_resume(coroutine, thread, argumentCount, &count);
  if (status != LUA_OK && status != LUA_YIELD) ThrowFailureOf(coroutine);
  Step step{.ended = status == LUA_OK};
  if (count > 0 && !ReadRoutine(coroutine, -count, step.routine)) {
    const Item* item = ItemAt(coroutine, -count);
    void* awaited = item ? ValueAs(*item, TypeOf<Awaitable>()) : nullptr;
    if (awaited) step.awaited = *static_cast<Awaitable*>(awaited);
    auto* wait = item ? static_cast<Wait*>(ValueAs(*item, TypeOf<Wait>())) : nullptr;
    if (wait && wait->What() <= Wait::For::RealSeconds) step.wait.emplace(wait->What(), wait->Length());
  }
  lua_pop(coroutine, count);
  return step;
}

Routine RunCoroutine(std::shared_ptr<const ScriptReference> coroutine, int argumentCount = 0,
                     StepWrapper wrapStep = {}) {
  for (;;) {
    Step step{.ended = true};
    auto resume = [&] { step = Resume(*coroutine, std::exchange(argumentCount, 0)); };
    if (wrapStep)
      wrapStep(resume);
    else
      resume();
    if (step.routine)
      co_await step.routine;
    else if (step.wait)
      co_await *step.wait;
    else if (!step.awaited.Done())
      co_await step.awaited;
    else if (!step.ended)
      co_await NextFrame();
    if (step.ended) co_return;
  }
}

}  // namespace

bool IsRoutine(const TypeInfo& type) {
  static const TypeInfo& routine = TypeOf<Routine>();
  return &type == &routine;
}

Routine PopAsRoutine(lua_State* thread, int argumentCount, StepWrapper wrapStep) {
  lua_State* coroutine = lua_newthread(thread);
  lua_checkstack(coroutine, argumentCount + 1);
  lua_insert(thread, -argumentCount - 2);
  lua_xmove(thread, coroutine, argumentCount + 1);
  return RunCoroutine(PopReference(thread), argumentCount, std::move(wrapStep));
}

bool ReadRoutine(lua_State* thread, int place, Routine& to) {
  Item* item = ItemAt(thread, place);
  if (item && IsRoutine(item->Type())) {
    to = std::move(*static_cast<Routine*>(RequireValue(*item)));
  } else if (lua_isnil(thread, place)) {
    to = Routine();
  } else if (lua_isfunction(thread, place)) {
    lua_pushvalue(thread, place);
    to = PopAsRoutine(thread, 0);
  } else if (lua_isthread(thread, place)) {
    lua_pushvalue(thread, place);
    to = RunCoroutine(PopReference(thread));
  } else {
    return false;
  }
  return true;
}

}  // namespace script

Routine RunScriptAsRoutine(std::string chunk, std::string name) {
  lua_State* thread = script::CurrentLuaThread();
  script::CompileAndPush(thread, chunk, name);
  co_await script::PopAsRoutine(thread, 0);
}

}  // namespace engine
