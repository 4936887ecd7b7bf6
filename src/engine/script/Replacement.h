#pragma once
#include "engine/core/time/Routine.h"
#include "engine/script/Machine.h"

namespace engine::script {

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
  /// False when the original has yet to run.
  bool CallNow(void* self, void* const* arguments, void* result) const;
  void PushFunction(lua_State* thread, void* self) const;
  void RunOriginal(void* self, void* const* arguments, void* result) const;

  std::shared_ptr<const ScriptHold> _held;
  const TypeInfo& _type;
  const OperationInfo& _operation;
  mutable int _spent = 0, _frame = 0;  // so much of that frame
};

/// How the original has run for its replacement. Only with what that was called with, it has done what was wanted.
enum class Ran : uint8_t { Not, Otherwise, InVain, AsCalled };

/// A replacement that runs now. What it hands on as it got it reaches the original as the very argument, which that may
/// point to, or own from then on.
class UnderWay {
 public:
  /// Before: in earlier steps of a routine.
  UnderWay(const OperationInfo& operation, const void* self, void* const* arguments, Ran before = Ran::Not);
  UnderWay(const UnderWay&) = delete;
  ~UnderWay();
  /// The innermost one; none when the operation is not replaced, or its replacement has ended.
  static UnderWay* Of(const OperationInfo& operation);
  void* const* Arguments() const { return _arguments; }
  /// How often the script has called itself, without its original between.
  int Depth() const { return _depth; }

  void Run(OperationInfo::Thunk original, void* self, void* const* arguments, void* result);
  Ran HasRun() const { return _hasRun; }
  /// The original's own error, if it has run in vain.
  const std::exception_ptr& Failure() const { return _failure; }
  /// Keeps what the original has given to the script, on top of the stack, until this ends.
  void Keep(lua_State* thread, int count);
  /// Where that begins, on a stack of its own.
  int Kept() const { return _kept; }
  /// The value that the original has referred to last: others may have moved since.
  static const void* Referred() { return _last ? _last->_referred : nullptr; }

 private:
  Ran HowItRuns(const void* self, void* const* arguments) const;

  const OperationInfo& _operation;
  const void* _self;
  void* const* _arguments;
  Ran _hasRun, _ranLast = Ran::Not;
  bool _runs = false;
  int _depth = 0, _kept;
  const void* _referred = nullptr;
  std::exception_ptr _failure;
  UnderWay* _outer = _last;
  static inline UnderWay* _last = nullptr;
};

/// "Tessel.Home.Panel.Show"; a constructor is named like its class.
std::string NameOf(const TypeInfo& type, const OperationInfo& operation);
/// So that the next game in this process tells them again.
void ForgetToldSlips();

}  // namespace engine::script
