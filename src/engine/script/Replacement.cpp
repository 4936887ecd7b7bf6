#include "engine/script/Replacement.h"

#include <lua.h>

#include <unordered_set>

#include "engine/core/Border.h"
#include "engine/core/time/Clock.h"
#include "engine/script/Operators.h"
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
constexpr int Deepest = 40;  // in each other
bool isEndless = false;      // that error ends all of these

/// What originals have answered lies beside the scripts' own stacks.
lua_State* Answers() {
  static lua_State* const answers = lua_newthread(State());
  static const auto kept = Keep(State());
  return answers;
}

/// What has become of the original, and of the script that runs in the place of a routine.
struct InPlace {
  const OperationInfo& operation;
  const void* self;
  std::string place;
  std::vector<std::shared_ptr<void>> copies;  // of what it was called with, for the script runs later
  std::vector<void*> arguments;
  bool hasSlipped = false;
  Ran hasRun = Ran::Not;
  std::shared_ptr<const ScriptHold> given;  // by the original

  void Copy(void* const* called) {
    for (const ParameterInfo& parameter : operation.parameters) {
      const TypeInfo& type = parameter.type();
      const auto copy = [&type, argument = *called++](void* room) { type.copy(room, argument); };
      arguments.push_back(copies.emplace_back(type.copy ? ShareNew(type, copy) : nullptr).get());
    }
  }
  void Take(const std::function<void()>& step) {
    UnderWay here(operation, self, arguments.data(), hasRun);
    try {
      step();
    } catch (const std::exception& error) {
      TellSlip(error, place);
      if (here.HasRun() == Ran::Otherwise) throw;
      hasSlipped = true;
    }
    hasRun = here.HasRun();
    if (lua_gettop(Answers()) >= here.Kept()) given = Keep(Answers());
  }
};

/// A slip of the script, or a forgotten "yield", leaves the original to be done.
Routine RunInPlace(std::shared_ptr<InPlace> state, Routine replacement, Routine original) {
  co_await replacement;
  if (state->given) {
    const StackMark mark(State());
    PushHeld(State(), state->given.get());
    ReadRoutine(State(), -1, original);  // an empty one, if the script has waited for it
  }
  if (state->given || state->hasSlipped) co_await original;
}

}  // namespace

std::string NameOf(const TypeInfo& type, const OperationInfo& operation) {
  return type.name + "." + std::string(operation.name.empty() ? type.ShortName() : operation.name);
}

void ForgetToldSlips() { toldSlips.clear(); }

void Replacement::Call(void* const* arguments, void* result) const {
  void* self = _operation.isStatic ? nullptr : *arguments++;
  const bool isRoutine = result && IsRoutine(_operation.result());
  if (std::exchange(_frame, Clock::Frame()) != Clock::Frame()) _spent = 0;
  const bool wasSpent = _spent >= MostOfFrame;
  _spent += isRoutine ? RoutineCost : 1;
  if (isRoutine && _spent < MostOfFrame)
    CallInSteps(self, arguments, *static_cast<Routine*>(result));
  else if (wasSpent || !CallNow(self, arguments, result))
    RunOriginal(self, arguments, result);
}

std::string Replacement::Text() const {
  lua_State* thread = State();
  PushHeld(thread, _held.get());
  return NameOf(_type, _operation) + " in " + TakePlace(thread);
}

void Replacement::PushFunction(lua_State* thread, void* self) const {
  PushHeld(thread, _held.get());
  if (self) PushLent(thread, _type, self);
}

/// After a slip the original does its work, unless it has done just that. Where it has run otherwise nobody knows what
/// is done, and the error is for whoever called.
bool Replacement::CallNow(void* self, void* const* arguments, void* result) const {
  lua_State* thread = State();
  ScriptCall call(thread);
  UnderWay here(_operation, self, arguments);
  const auto who = [this] { return Text(); };
  const auto read = [&](lua_State* from, int place) {
    ReadAnswers(from, place, _operation, arguments, result, who);
    return true;
  };
  try {
    isEndless = here.Depth() > Deepest;
    if (isEndless) throw ScriptError(who() + " calls itself without end, and not its original");
    if (_spent >= MostOfFrame) throw ScriptError(who() + " is called without end");
    PushFunction(thread, self);
    PushArguments(thread, _operation, arguments);
    const int place = call.Run(-1);
    if (!lua_isnone(thread, place) || here.HasRun() == Ran::Not) return read(thread, place);
    if (result && lua_gettop(Answers()) >= here.Kept())
      throw ScriptError(who() + " gives nothing of what its original has given: a \"return\" is missing");
  } catch (const std::exception& error) {
    isEndless &= here.Depth() > 0;
    if (isEndless) throw;
    if (here.HasRun() == Ran::InVain) std::rethrow_exception(here.Failure());
    TellSlip(error, Text());
    _spent += SlipCost;
    if (here.HasRun() == Ran::Otherwise) throw;
    if (here.HasRun() == Ran::Not) return false;
  }
  return read(Answers(), here.Kept());
}

void Replacement::CallInSteps(void* self, void* const* arguments, Routine& result) const {
  lua_State* thread = State();
  ScriptCall call(thread);
  PushFunction(thread, self);
  PushArguments(thread, _operation, arguments, true);
  const std::shared_ptr<InPlace> state(new InPlace{_operation, self, Text()});
  state->Copy(arguments);
  Routine replacement =
      TakeAsRoutine(thread, call.Arguments(), [state](const std::function<void()>& step) { state->Take(step); });
  RunOriginal(self, arguments, &result);  // only made, so that it can begin later
  result = RunInPlace(state, std::move(replacement), std::move(result));
}

void Replacement::RunOriginal(void* self, void* const* arguments, void* result) const {
  const TypeInfo& type = _operation.result();
  if (result) type.drop(result);  // it comes with its default value
  try {
    _operation.original(self, arguments, result);
  } catch (...) {
    if (result) type.make(result);
    throw;
  }
}

UnderWay::UnderWay(const OperationInfo& operation, const void* self, void* const* arguments, Ran before)
    : _operation(operation), _self(self), _arguments(arguments), _hasRun(before), _kept(lua_gettop(Answers()) + 1) {
  UnderWay* outer = Of(operation);
  if (outer && !outer->_runs) {
    _depth = outer->_depth + 1;
    outer->_referred = nullptr;  // it may move now
  }
  _last = this;
}
UnderWay::~UnderWay() {
  lua_settop(Answers(), _kept - 1);
  _last = _outer;
}

UnderWay* UnderWay::Of(const OperationInfo& operation) {
  UnderWay* one = _last;
  while (one && &one->_operation != &operation) one = one->_outer;
  return one;
}

/// What the original does to another object is no part of the call.
Ran UnderWay::HowItRuns(const void* self, void* const* arguments) const {
  if (self != _self) return Ran::Not;
  for (size_t at = 0; at < _operation.parameters.size(); ++at)
    if (!AreEqual(_operation.parameters[at].type(), arguments[at], _arguments[at])) return Ran::Otherwise;
  return Ran::AsCalled;
}

void UnderWay::Run(OperationInfo::Thunk original, void* self, void* const* arguments, void* result) {
  Ran ran = HowItRuns(self, arguments);  // it may change them
  std::exception_ptr failure;
  _runs = true;
  try {
    original(self, arguments, result);
  } catch (...) {
    failure = std::current_exception();
    ran = std::min(ran, Ran::InVain);
  }
  _runs = false;
  _hasRun = std::max(_hasRun, _ranLast = ran);
  if (failure) std::rethrow_exception(_failure = failure);
}

void UnderWay::Keep(lua_State* thread, int count) {
  const int first = lua_gettop(thread) - count + 1;
  const Item* answer = count > 0 ? ItemAt(thread, first) : nullptr;
  _referred = answer ? answer->CopyOf() : nullptr;
  if (_ranLast == Ran::Not || _ranLast < _hasRun) return;
  lua_settop(Answers(), _kept - 1);
  for (lua_State* stack : {thread, Answers()}) lua_checkstack(stack, count);
  for (int at = 0; at < count; ++at) lua_pushvalue(thread, first + at);
  lua_xmove(thread, Answers(), count);
}

}  // namespace engine::script
