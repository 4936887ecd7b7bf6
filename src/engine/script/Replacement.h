#pragma once
#include "engine/core/time/Routine.h"
#include "engine/script/Machine.h"

namespace engine::script {

class UnderWay;

/// A script's function in the place of an operation's body. A slip in it costs what it was to change, and nobody who
/// calls the operation: that does what it does without a replacement.
class Replacement : public CallTarget {
 public:
  Replacement(std::shared_ptr<const ScriptHold> held, const TypeInfo& type, const OperationInfo& operation)
      : _held(std::move(held)), _type(type), _operation(operation) {}

  void Call(void* const* arguments, void* result) const override;
  bool Equals(const CallTarget& other) const override { return this == &other; }
  /// "Tessel.Home.Panel.Show in Hotfix/hotfix:12".
  std::string Text() const override;

 private:
  void CallInSteps(void* self, void* const* arguments, Routine& result) const;
  void CallNow(void* self, void* const* arguments, void* result) const;
  void PushFunction(lua_State* thread, void* self) const;
  void RunOriginal(void* self, void* const* arguments, void* result, UnderWay* here = nullptr) const;
  bool IsSpent(int cost) const;

  std::shared_ptr<const ScriptHold> _held;
  const TypeInfo& _type;
  const OperationInfo& _operation;
  mutable int _spent = 0, _frame = 0;  // so much of that frame
};

/// A replacement that runs now. What it hands on as it got it reaches the original as the very argument, which that may
/// point to, or own from then on.
class UnderWay {
 public:
  UnderWay(const OperationInfo& operation, const void* self, void* const* arguments);
  UnderWay(const UnderWay&) = delete;
  ~UnderWay();
  /// None when it is not replaced, or its replacement has ended.
  static UnderWay* Of(const OperationInfo& operation);
  /// The same for this object. What the original does to another one is no part of the call.
  static UnderWay* Of(const OperationInfo& operation, const void* self);
  void* const* Arguments() const { return _arguments; }

  /// Whether the script has called itself again and again, where it meant the original. Such an error ends all of it.
  bool IsEndless() const { return _first->_isEndless; }
  bool IsFirst() const { return _first == this; }

  /// Runs the original for its replacement.
  void Run(OperationInfo::Thunk original, void* self, void* const* arguments, void* result);
  bool HasRun() const { return _hasRun; }
  /// The original's own error, if it has ended with one.
  const std::exception_ptr& Failure() const { return _failure; }
  /// Keeps what the original has given to the script, on top of the stack, until this ends.
  void Keep(lua_State* thread, int results);
  /// Puts it there again. Gives how many there are.
  int PushKept(lua_State* thread) const;

 private:
  const OperationInfo& _operation;
  const void* _self;
  void* const* _arguments;
  bool _runs = false, _hasRun = false, _keepsThing = false;
  int _kept = 0;
  std::exception_ptr _failure;
  UnderWay* _outer = std::exchange(_last, this);
  int _depth = _outer ? _outer->_depth + 1 : 1;
  UnderWay* _first = this;  // of those in which the script has called itself
  int _calls = 1;
  bool _isEndless = false;
  static inline UnderWay* _last = nullptr;
};

/// "Tessel.Home.Panel.Show"; a constructor is named like its class.
std::string NameOf(const TypeInfo& type, const OperationInfo& operation);
/// So that the next game in this process tells them again.
void ForgetToldSlips();

}  // namespace engine::script
