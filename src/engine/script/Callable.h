#pragma once
#include <string>
#include <vector>

#include "engine/script/Parts.h"

namespace engine::script {

/// All that a script can call by one name of a class.
class Callable {
 public:
  enum class Version : uint8_t {
    Derived,     // the object's own, whatever class asked for it
    Exact,       // that of the class named
    Original,    // the built-in body, past a replacement
    Constructor  // the class's name stands for it
  };
  Callable(const TypeInfo& type, std::string_view name, Version version);

  bool Empty() const { return _overloads.empty(); }
  /// With the object, or for a constructor the class, and the arguments on the stack; leaves the results there.
  int Call(lua_State* thread) const;
  /// A function for scripts, as long as the program runs.
  void PushFunction(lua_State* thread) const;
  /// Keeps only what one replacement covers.
  void Restrict(const std::function<bool(const OperationInfo&)>& wanted);

 private:
  struct Parameter {
    const TypeInfo* type;
    bool itself;  // the object, no copy: it has an identity
    bool out;
    bool mayBeNone;  // also as a plain pointer
  };
  struct Overload {
    const OperationInfo* operation;
    OperationInfo::Thunk thunk;
    std::vector<Up> way;  // from the class asked to the one that declares it
    std::vector<Parameter> parameters;
    const TypeInfo* result;
    int inputs;  // parameters that are not only written to
    bool method;
    int first;             // place of its first argument, behind the object or the class that is called
    bool handsOn = false;  // gives a handle that may be its object again
    bool meets = false;    // things that may point to its object from then on
  };
  void Collect(const TypeInfo& type, std::string_view name, const std::vector<Up>& way);
  void Add(const OperationInfo& operation, OperationInfo::Thunk thunk, const std::vector<Up>& way);
  bool TakesItsObject() const;
  void LeaveOutSurplus(lua_State* thread) const;
  const Overload& Choose(lua_State* thread) const;
  void* Self(lua_State* thread, const Overload& overload) const;
  void MakeArguments(lua_State* thread, const Overload& overload, class CallRoom& room, void** arguments) const;
  void* Argument(lua_State* thread, int place, const Parameter& parameter, CallRoom& room, int number) const;
  int CallOnConstant(lua_State* thread, const Overload& overload, void* const* arguments, CallRoom& room) const;
  int Run(lua_State* thread, const Overload& overload, void* self, void* const* arguments, CallRoom& room) const;
  std::string Name() const;
  std::string TakesFewer(int takes, int given) const;

  const TypeInfo& _type;
  std::string _name;
  Version _version;
  std::vector<Overload> _overloads;
  bool _leavesOutObject = false;
};

}  // namespace engine::script
