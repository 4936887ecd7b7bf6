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
/// Back into a script they are what they were: so many results.
void PushResults(lua_State* thread, const ScriptResults& results);
}  // namespace script

/// An error of a script, or one of C++ that went through a script.
class ScriptError : public std::runtime_error {
 public:
  explicit ScriptError(const std::string& text, std::string trace = {})
      : runtime_error(text), _trace(std::move(trace)) {}
  /// Which script lines were under way.
  const std::string& Trace() const { return _trace; }

 private:
  std::string _trace;
};

/// What a script gave back: none to many values, counted from 1. A parameter of this type takes one of any kind, and
/// hands it on as it is.
class ScriptResults {
 public:
  using Plain = std::variant<std::monostate, bool, int64_t, double>;
  ScriptResults() = default;
  explicit ScriptResults(Plain only) : _count(1), _only(only) {}
  ScriptResults(int count, std::shared_ptr<const ScriptHold> all) : _count(count), _all(std::move(all)) {}

  int Count() const { return _count; }
  /// What is absent or of another kind gives T{}.
  template <class T>
  T Get(int place = 1) const {
    T value{};
    Take(place, TypeOf<T>(), &value);
    return value;
  }

 private:
  friend void script::PushResults(lua_State* thread, const ScriptResults& results);
  void Take(int place, const TypeInfo& type, void* value) const;
  void Push(lua_State* thread, int place) const;

  int _count = 0;
  Plain _only;
  std::shared_ptr<const ScriptHold> _all;  // a table of them
};

/// A function of the scripts. Copies are the same function.
class ScriptFunction {
 public:
  ScriptFunction() = default;
  explicit ScriptFunction(std::shared_ptr<const ScriptHold> held) : _held(std::move(held)) {}

  /// A method wants its table first. An absent function does nothing and gives no values. Throws ScriptError.
  template <class... A>
  ScriptResults Call(const A&... arguments) const {
    return Run({arguments...});
  }
  explicit operator bool() const { return _held != nullptr; }
  friend bool operator==(const ScriptFunction& a, const ScriptFunction& b) {
    return a._held == b._held || (a._held && b._held && a._held->Identity() == b._held->Identity());
  }
  const std::shared_ptr<const ScriptHold>& Held() const { return _held; }

 private:
  ScriptResults Run(std::initializer_list<ScriptValue> arguments) const;

  std::shared_ptr<const ScriptHold> _held;
};

template <>
struct describe::Describe<ScriptFunction> {
  static void Fill(TypeInfo& type) { type.name = "ScriptFunction"; }
};

}  // namespace engine
