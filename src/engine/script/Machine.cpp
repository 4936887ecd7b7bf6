#include "engine/script/Machine.h"

#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>

#include <unordered_set>

#include "engine/core/Application.h"
#include "engine/core/time/Replay.h"
#include "engine/core/time/SpareTime.h"
#include "engine/core/time/Task.h"
#include "engine/script/Memory.h"
#include "engine/script/Scripts.h"

namespace engine::script {
namespace {

/// An error of a script.
struct Failure {
  std::string text, trace;
  bool isIntentional = false;
  [[noreturn]] void Throw() const {
    if (isIntentional) throw IntentionalError(text, trace);
    throw ScriptError(text, trace);
  }
};
/// A script can call C++, which then calls another script. If this inner script fails, its error passes through C++ to
/// the outer script, and is stored here. If the outer script doesn't catch the error, the stack trace of the inner
/// script is reported, because it shows the cause.
std::optional<Failure> crossed;
std::optional<Failure> failed;  // the error that ended the current ScriptCall

std::vector<uint64_t> calls;  // numbers of the running calls from C++ into scripts, outermost first
uint64_t lastCall = 0;

struct Ended {
  std::mutex lock;
  std::vector<int> places;
};
Ended& ReferencesToRelease() {
  static Ended& ended = *new Ended;  // never destroyed: ScriptReferences can be destroyed while the program exits
  return ended;
}

int Panic(lua_State* thread) {
  const char* text = lua_tostring(thread, -1);
  throw ScriptError(text ? text : "the script machine failed");
}

Failure FailureOf(lua_State* thread) {
  lua_checkstack(thread, 4);
  const int top = lua_gettop(thread);
  const bool isIntentional = lua_istable(thread, -1) && lua_rawgeti(thread, -1, 1) == LUA_TSTRING;
  if (!isIntentional) lua_pushvalue(thread, top);
  const char* given = lua_tostring(thread, -1);
  std::string text = given ? given : std::string("an error that is a ") + luaL_typename(thread, -1);
  lua_settop(thread, top);
  std::optional<Failure> before = std::exchange(crossed, std::nullopt);
  if (before && text == before->text) return *std::move(before);
  luaL_traceback(thread, thread, nullptr, 0);
  Failure failure{text, lua_tostring(thread, -1), isIntentional};
  lua_pop(thread, 1);
  return failure;
}

int RecordFailure(lua_State* thread) {
  failed = FailureOf(thread);
  lua_pushlstring(thread, failed->text.data(), failed->text.size());
  return 1;
}

/// Receives Lua's warnings, such as errors in a script's "__gc". One warning can arrive in several pieces.
void Warn(void*, const char* piece, int more) {
  static std::string text;
  text += piece;
  if (more) return;
  if (!text.starts_with('@')) Log::Warning(text);  // "@on" and "@off" are commands, not warnings
  text.clear();
}

void OpenLibraries(lua_State* thread) {
  static constexpr luaL_Reg Libraries[] = {
      {"_G", luaopen_base},   {"string", luaopen_string},       {"table", luaopen_table}, {"math", luaopen_math},
      {"utf8", luaopen_utf8}, {"coroutine", luaopen_coroutine}, {"os", luaopen_os}};
  for (const luaL_Reg& library : Libraries) luaL_requiref(thread, library.name, library.func, true);
  // By default Lua seeds math.random() with the system time. Use the game's random numbers, so that runs are
  // repeatable.
  lua_getglobal(thread, "math");
  lua_getfield(thread, -1, "randomseed");
  lua_pushinteger(thread, PeekRandom());
  lua_call(thread, 1, 0);
  lua_settop(thread, 0);
}

/// State of the garbage collector. Lua starts a collection by itself when its memory has doubled since the last one.
struct {
  lua_State* machine = nullptr;
  int kept = 0;  // kilobytes in use after the last collection
  bool underWay = false;
} garbage;

Task<> RunGarbageCycleInSpareTime() {
  struct UnderWay {
    UnderWay() { garbage.underWay = true; }
    ~UnderWay() { garbage.underWay = false; }
  } underWay;
  do co_await SpareTime();
  while (!lua_gc(garbage.machine, LUA_GCSTEP, 0));
  garbage.kept = lua_gc(garbage.machine, LUA_GCCOUNT);
}

lua_State* MakeLuaState() {
  lua_State* thread = lua_newstate(&Reallocate, nullptr);
  if (!thread) throw std::bad_alloc();
  lua_atpanic(thread, Panic);
  constexpr int StepSize = 10;  // log2 of the bytes per step; a step of Lua's default size takes a millisecond
  lua_gc(garbage.machine = thread, LUA_GCINC, 0, 0, StepSize);
  lua_setwarnf(thread, Warn, nullptr);
  ScriptCallScope here(thread);
  OpenLibraries(thread);
  SetUpModules(thread);
  SetUpItems(thread);
  RegisterClassGlobals(thread);
  RegisterOverrideFunction(thread);
  RegisterSearchFunctions(thread);
  SaveInitialGlobals(thread);  // must be last: records the globals, which Scripts::ResetToInitialState() restores
  return thread;
}

}  // namespace

void ThrowFailureOf(lua_State* coroutine) {
  const Failure failure = FailureOf(coroutine);
  lua_resetthread(coroutine);
  failure.Throw();
}

lua_State* CurrentLuaThread() {
  if (!Application::OnMainThread()) throw std::logic_error("scripts run on the main thread only");
  if (ScriptCallScope::_currentThread) return ScriptCallScope::_currentThread;
  static lua_State* main = MakeLuaState();
  return main;
}

void LogOnce(lua_State* thread, LogKind kind, const std::string& text) {
  static auto& told = *new std::unordered_set<std::string>;
  luaL_where(thread, 1);
  const std::string line = lua_tostring(thread, -1) + text;
  lua_pop(thread, 1);
  if (told.insert(line).second) {
    if (kind == LogKind::Error)
      Log::ErrorAlways(line);
    else
      Log::Write(kind, line);
  }
}

void PushExceptionText(lua_State* thread) {
  lua_checkstack(thread, 8);
  try {
    throw;
  } catch (const ScriptError& error) {
    crossed = {error.what(), error.Trace(), dynamic_cast<const IntentionalError*>(&error) != nullptr};
    lua_pushstring(thread, error.what());  // already contains the line of the script
    return;
  } catch (const std::exception& error) {
    luaL_where(thread, 1);
    lua_pushstring(thread, error.what());
  } catch (...) {
    luaL_where(thread, 1);
    lua_pushliteral(thread, "an unknown error");
  }
  lua_concat(thread, 2);
}

int RaiseLuaError(lua_State* thread) { return lua_error(thread); }

StackMark::StackMark(lua_State* thread, int room) : _thread(thread), _top(lua_gettop(thread)) {
  constexpr int MaxStackHeight = 400;  // limit of the stack height; only tables that contain themselves reach it
  if (_top > MaxStackHeight || !lua_checkstack(thread, room))
    throw ScriptError("the script's values are nested too deeply");
}
StackMark::~StackMark() { lua_settop(_thread, _top); }

ScriptCall::ScriptCall(lua_State* thread) : _mark(thread, 40), _thread(thread) {
  lua_pushcfunction(thread, CallWithLuaErrors<RecordFailure>);
  calls.push_back(++lastCall);
}
ScriptCall::~ScriptCall() { calls.pop_back(); }

int ScriptCall::PushedArgumentCount() const { return lua_gettop(_thread) - _mark.Top() - 2; }

int ScriptCall::Run(int results) {
  int handler = _mark.Top() + 1;
  if (lua_pcall(_thread, PushedArgumentCount(), results < 0 ? LUA_MULTRET : results, handler) == LUA_OK)
    return handler + 1;
  if (failed) std::exchange(failed, std::nullopt)->Throw();
  const char* text = lua_tostring(_thread, -1);
  throw ScriptError(text ? text : "a script failed");
}

/// Identifies the current call from C++ into a script. If there is none, HasEnded() of the result returns true from the
/// start.
ScriptCall::Loan ScriptCall::CurrentCall() { return calls.empty() ? Loan{} : Loan{calls.size() - 1, calls.back()}; }
bool ScriptCall::Loan::HasEnded() const { return depth >= calls.size() || calls[depth] != number; }

std::shared_ptr<const ScriptReference> PopReference(lua_State* thread) {
  const void* identity = lua_topointer(thread, -1);
  return std::make_shared<ScriptReference>(luaL_ref(thread, LUA_REGISTRYINDEX), identity);
}

void PushHeld(lua_State* thread, const ScriptReference* held) {
  if (held)
    lua_rawgeti(thread, LUA_REGISTRYINDEX, held->RegistryIndex());
  else
    lua_pushnil(thread);
}

/// Reads a key with the table's metamethods. These are written in Lua and may fail, so they run in a separate
/// ScriptCall.
static void ReadWithMetamethods(lua_State* thread) {
  ScriptCall call(thread);
  lua_pushcfunction(thread, [](lua_State* inner) {
    lua_gettable(inner, 1);
    return 1;
  });
  lua_pushvalue(thread, -4);
  lua_pushvalue(thread, -4);
  int result = call.Run(1);
  lua_copy(thread, result, result - 3);
}

void ReplaceObjectAndKeyWithValue(lua_State* thread) {
  constexpr int Longest = 100;  // a longer chain of "__index" tables may be a loop, which lua_gettable() reports
  for (int step = 0; step < Longest && lua_istable(thread, -2); ++step) {
    lua_pushvalue(thread, -1);
    if (lua_rawget(thread, -3) != LUA_TNIL || !luaL_getmetafield(thread, -3, "__index")) {
      lua_replace(thread, -3);
      lua_pop(thread, 1);
      return;
    }
    lua_remove(thread, -2);
    if (!lua_istable(thread, -1)) {
      lua_pop(thread, 1);
      break;
    }
    lua_replace(thread, -3);  // continue with the "__index" table
  }
  if (lua_istable(thread, -2) || lua_isuserdata(thread, -2)) {
    ReadWithMetamethods(thread);
  } else {
    lua_pushnil(thread);
    lua_replace(thread, -3);
  }
  lua_pop(thread, 1);
}

void PopKeyAndValueInto(lua_State* thread, int objectIndex) {
  objectIndex = lua_absindex(thread, objectIndex);
  int key = lua_gettop(thread) - 1;
  bool plain = lua_istable(thread, objectIndex) && luaL_getmetafield(thread, objectIndex, "__newindex") == LUA_TNIL;
  lua_settop(thread, key + 1);
  if (plain) return lua_rawset(thread, objectIndex);
  {
    ScriptCall call(thread);
    lua_pushcfunction(thread, [](lua_State* inner) {
      lua_settable(inner, 1);
      return 0;
    });
    for (int place : {objectIndex, key, key + 1}) lua_pushvalue(thread, place);
    call.Run(0);
  }
  lua_pop(thread, 2);
}

void CompileAndPush(lua_State* thread, std::string_view text, const std::string& name) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  if (luaL_loadbufferx(thread, text.data(), text.size(), ("@" + name).c_str(), "t") == LUA_OK) return;
  std::string reason = lua_tostring(thread, -1);
  lua_pop(thread, 1);
  throw ScriptError(reason);
}

}  // namespace engine::script

namespace engine {

ScriptReference::~ScriptReference() {
  auto& ended = script::ReferencesToRelease();
  std::lock_guard hold(ended.lock);
  ended.places.push_back(_registryIndex);
}

void Scripts::ResetToInitialState() {
  if (!script::garbage.machine) return;
  script::RemoveAllOverrides();
  script::ResetGlobalsAndModules(script::CurrentLuaThread());
}

void Scripts::ReleaseValuesUnusedByCpp() {
  std::vector<int> places;
  {
    auto& ended = script::ReferencesToRelease();
    std::lock_guard hold(ended.lock);
    places.swap(ended.places);
  }
  if (places.empty()) return;
  lua_State* thread = script::CurrentLuaThread();
  for (int place : places) luaL_unref(thread, LUA_REGISTRYINDEX, place);
}

void Scripts::StartGarbageCollectionIfDue() {
  auto& [machine, kept, underWay] = script::garbage;
  if (machine && !underWay && lua_gc(machine, LUA_GCCOUNT) > kept + kept / 2) script::RunGarbageCycleInSpareTime();
}

void Scripts::CollectAllGarbage() {
  ReleaseValuesUnusedByCpp();
  lua_gc(script::CurrentLuaThread(), LUA_GCCOLLECT);
  script::garbage.kept = lua_gc(script::CurrentLuaThread(), LUA_GCCOUNT);
}

}  // namespace engine
