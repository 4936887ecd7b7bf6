#pragma once
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>

#include "engine/script/ScriptTable.h"

struct lua_State;

namespace engine {
class ScriptResults;
namespace script {
/// Pushes all the values, with the types that they had in the script.
void PushResults(lua_State* thread, const ScriptResults& results);
}  // namespace script

/// An error in a script, or a C++ exception that has passed through a script.
class ScriptError : public std::runtime_error {
 public:
  explicit ScriptError(const std::string& text, std::string trace = {})
      : runtime_error(text), _trace(std::move(trace)) {}
  /// Returns the stack trace of the script.
  const std::string& Trace() const { return _trace; }

 private:
  std::string _trace;
};

/// The values that a script function has returned. There can be any number of them, and the first has the index 1. Also
/// a parameter type for C++ functions that accept one value of any type; they can pass it back to a script unchanged.
class ScriptResults {
 public:
  using Plain = std::variant<std::monostate, bool, int64_t, double>;
  ScriptResults() = default;
  explicit ScriptResults(Plain only) : _count(1), _only(only) {}
  ScriptResults(int count, std::shared_ptr<const ScriptReference> all) : _count(count), _all(std::move(all)) {}

  int Count() const { return _count; }
  /// Returns T{} if there is no value at this index, or if it has another type.
  template <class T>
  T Get(int place = 1) const {
    T value{};
    ReadInto(place, TypeOf<T>(), &value);
    return value;
  }

 private:
  friend void script::PushResults(lua_State* thread, const ScriptResults& results);
  void ReadInto(int place, const TypeInfo& type, void* value) const;
  void Push(lua_State* thread, int place) const;

  int _count = 0;
  Plain _only;
  std::shared_ptr<const ScriptReference> _all;  // a Lua table of all values; null if `_only` is used
};

/// A reference to a Lua function. Copies refer to the same function.
class ScriptFunction {
 public:
  ScriptFunction() = default;
  explicit ScriptFunction(std::shared_ptr<const ScriptReference> held) : _held(std::move(held)) {}

  /// Calls the function. A method needs its table as the first argument. An empty ScriptFunction does nothing and
  /// returns no values. Throws ScriptError.
  template <class... A>
  ScriptResults Call(const A&... arguments) const {
    return Run({arguments...});
  }
  explicit operator bool() const { return _held != nullptr; }
  friend bool operator==(const ScriptFunction& a, const ScriptFunction& b) {
    return a._held == b._held || (a._held && b._held && a._held->Identity() == b._held->Identity());
  }
  const std::shared_ptr<const ScriptReference>& Held() const { return _held; }

 private:
  ScriptResults Run(std::initializer_list<ScriptValue> arguments) const;

  std::shared_ptr<const ScriptReference> _held;
};

template <>
struct describe::Describe<ScriptFunction> {
  static void Fill(TypeInfo& type) { type.name = "ScriptFunction"; }
};

}  // namespace engine
