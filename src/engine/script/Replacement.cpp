#include "engine/script/Replacement.h"

#include <lua.h>

#include <unordered_set>

#include "engine/core/Border.h"
#include "engine/core/time/Clock.h"
#include "engine/script/Passing.h"
#include "engine/script/Steps.h"

namespace engine::script {
namespace {

auto& toldSlips = *new std::unordered_set<std::string>;

/// Inside a catch block. What is no slip of the script goes on to whoever has called. A slip is told once for each line
/// of a script, or one in every frame would fill the log; also while that is off, for whoever tries a hot fix.
void TellSlip(const std::exception& error, const std::string& place) {
  if (dynamic_cast<const MeantError*>(&error)) throw;
  const std::string reason = error.what(), line = reason.starts_with(place) ? reason : place + ": " + reason;
  const size_t text = line.find(": ", line.starts_with(reason) ? 0 : place.size() + 2);  // may differ each time
  if (!toldSlips.insert(line.substr(0, text)).second) return;
  ReportError(place);
  if (!Log::On(LogKind::Exception)) Log::Insist(line);
}

/// What a replacement may take of one frame, counted in calls: the original does the rest. Else a loop that waits for
/// what it no longer does would never end, nor a routine that waits for itself.
constexpr int MostOfFrame = 200'000;
constexpr int RoutineCost = MostOfFrame / 1000;
constexpr int SlipCost = MostOfFrame / 20;
/// In each other, without the original between them.
constexpr int MostCalls = 40;

/// There are places for each depth of replacements in each other, so that keeping takes no memory.
constexpr int MostKept = 4;
void PushKeptAnswers(lua_State* thread) {
  static const char key = 0;
  if (lua_rawgetp(thread, LUA_REGISTRYINDEX, &key) != LUA_TNIL) return;
  lua_pop(thread, 1);
  lua_newtable(thread);
  lua_pushvalue(thread, -1);
  lua_rawsetp(thread, LUA_REGISTRYINDEX, &key);
}

/// What has become of the original, and of the script that runs in the place of a routine.
struct InPlace {
  const OperationInfo& operation;
  const void* self;
  std::string place;
  bool hasSlipped = false;
  std::shared_ptr<const ScriptHold> given;  // by the original

  void Take(const std::function<void()>& step) {
    UnderWay here(operation, self, nullptr);
    try {
      step();
    } catch (const std::exception& error) {
      if (here.Failure()) std::rethrow_exception(here.Failure());
      TellSlip(error, place);
      hasSlipped = true;
    }
    lua_State* thread = State();
    if (here.PushKept(thread) > 0) given = Keep(thread);
  }
  /// The routine that the script has got from the original and has not waited for.
  Routine Forgotten() const {
    lua_State* thread = State();
    StackMark mark(thread);
    PushHeld(thread, given.get());
    Routine routine;
    ReadRoutine(thread, lua_gettop(thread), routine);
    return routine;
  }
};

/// A slip of the script, or a forgotten "yield", leaves the original to be done.
Routine RunInPlace(std::shared_ptr<InPlace> state, Routine replacement, Routine original) {
  co_await replacement;
  if (state->given)
    co_await state->Forgotten();
  else if (state->hasSlipped)
    co_await original;
}

}  // namespace

std::string NameOf(const TypeInfo& type, const OperationInfo& operation) {
  return type.name + "." + std::string(operation.name.empty() ? type.ShortName() : operation.name);
}

void ForgetToldSlips() { toldSlips.clear(); }

void Replacement::Call(void* const* arguments, void* result) const {
  void* self = _operation.isStatic ? nullptr : *arguments++;
  const bool isRoutine = result && IsRoutine(_operation.result());
  if (IsSpent(isRoutine ? RoutineCost : 1))
    RunOriginal(self, arguments, result);
  else if (isRoutine)
    CallInSteps(self, arguments, *static_cast<Routine*>(result));
  else
    CallNow(self, arguments, result);
}

std::string Replacement::Text() const {
  lua_State* thread = State();
  PushHeld(thread, _held.get());
  return NameOf(_type, _operation) + " in " + TakePlace(thread);
}

void Replacement::PushFunction(lua_State* thread, void* self) const {
  PushHeld(thread, _held.get());
  if (self) PushSelf(thread, _type, self);
}

bool Replacement::IsSpent(int cost) const {
  if (std::exchange(_frame, Clock::Frame()) != Clock::Frame()) _spent = 0;
  if (_spent >= MostOfFrame) return true;
  _spent += cost;
  if (_spent < MostOfFrame) return false;
  const std::string place = Text();
  try {
    throw ScriptError(place + " is called without end");
  } catch (const ScriptError& error) {
    TellSlip(error, place);
  }
  return true;
}

void Replacement::CallNow(void* self, void* const* arguments, void* result) const {
  lua_State* thread = State();
  ScriptCall call(thread);
  UnderWay here(_operation, self, arguments);
  const auto who = [this] { return Text(); };
  std::exception_ptr slip;
  try {
    if (here.IsEndless()) throw ScriptError(who() + " calls itself without end, and not its original");
    PushFunction(thread, self);
    return Answer(thread, call, _operation, arguments, result, who);
  } catch (const std::exception& error) {
    if (here.Failure()) std::rethrow_exception(here.Failure());
    if (here.IsEndless() && !here.IsFirst()) throw;
    TellSlip(error, Text());
    slip = std::current_exception();
    _spent += SlipCost;
  }
  if (!here.HasRun()) return RunOriginal(self, arguments, result, &here);
  const int given = here.PushKept(thread);
  if (given > 0) return ReadAnswers(thread, lua_gettop(thread) - given + 1, _operation, arguments, result, who);
  if (result) std::rethrow_exception(slip);
}

void Replacement::CallInSteps(void* self, void* const* arguments, Routine& result) const {
  lua_State* thread = State();
  ScriptCall call(thread);
  PushFunction(thread, self);
  PushArguments(thread, _operation, arguments, true);
  const std::shared_ptr<InPlace> state(new InPlace{_operation, self, Text()});
  Routine replacement =
      TakeAsRoutine(thread, call.Arguments(), [state](const std::function<void()>& step) { state->Take(step); });
  RunOriginal(self, arguments, &result);  // only made, so that it can begin later
  result = RunInPlace(state, std::move(replacement), std::move(result));
}

void Replacement::RunOriginal(void* self, void* const* arguments, void* result, UnderWay* here) const {
  const TypeInfo& type = _operation.result();
  if (result) type.drop(result);  // it comes with its default value
  try {
    here ? here->Run(_operation.original, self, arguments, result) : _operation.original(self, arguments, result);
  } catch (...) {
    if (result) type.make(result);
    throw;
  }
}

UnderWay::UnderWay(const OperationInfo& operation, const void* self, void* const* arguments)
    : _operation(operation), _self(self), _arguments(arguments) {
  for (UnderWay* one = _outer; one && IsFirst(); one = one->_outer) {
    if (&one->_operation != &operation) continue;
    if (one->_runs) break;
    _first = one->_first;
    _calls = one->_calls + 1;
  }
  if (_calls > MostCalls) _first->_isEndless = true;
}

UnderWay* UnderWay::Of(const OperationInfo& operation) {
  UnderWay* one = _last;
  while (one && &one->_operation != &operation) one = one->_outer;
  return one;
}

UnderWay* UnderWay::Of(const OperationInfo& operation, const void* self) {
  UnderWay* one = Of(operation);
  return one && one->_self == self ? one : nullptr;
}

void UnderWay::Run(OperationInfo::Thunk original, void* self, void* const* arguments, void* result) {
  _runs = _hasRun = true;
  if (_failure) _failure = nullptr;
  try {
    original(self, arguments, result);
  } catch (...) {
    _runs = false;
    _failure = std::current_exception();
    throw;
  }
  _runs = false;
}

void UnderWay::Keep(lua_State* thread, int results) {
  const int first = lua_gettop(thread) - results + 1;
  PushKeptAnswers(thread);
  _kept = std::min(results, MostKept);
  for (int at = 0; at < _kept; ++at) {
    _keepsThing |= lua_type(thread, first + at) >= LUA_TTABLE;
    lua_pushvalue(thread, first + at);
    lua_rawseti(thread, -2, _depth * MostKept + at);
  }
  lua_pop(thread, 1);
}

int UnderWay::PushKept(lua_State* thread) const {
  for (int at = 0; at < _kept; ++at) {
    PushKeptAnswers(thread);
    lua_rawgeti(thread, -1, _depth * MostKept + at);
    lua_remove(thread, -2);
  }
  return _kept;
}

UnderWay::~UnderWay() {
  _last = _outer;
  if (!_keepsThing) return;  // a number lies there until the next one comes
  lua_State* thread = State();
  PushKeptAnswers(thread);
  for (int at = 0; at < MostKept; ++at) {
    lua_pushboolean(thread, false);
    lua_rawseti(thread, -2, _depth * MostKept + at);
  }
  lua_pop(thread, 1);
}

}  // namespace engine::script
