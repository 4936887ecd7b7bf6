// For who writes scripts: classes stand behind the globals by their full names ("Tessel.Home.Panel", "Clock").
// object.Field and object.Property, object:Operation(…), Class.Static(…), Class(…) makes one; Class.Operation(object,
// …) runs exactly that class's version. Overloads go by the count of arguments, then by their kind; arguments that are
// only written to come back as further results. Lists count from 1. What a field holds is changed in its place, a
// result is the script's own copy. IsNull(object) tells whether something was destroyed. object:Get(Class), GetAbove,
// GetBelow, AllBelow, FindObject(path), FindFirst(Class) and FindAll(Class) search. Override(name, f) replaces
// "Class.Operation", "Class.Operation(int)" or "Class.Class" and gives back the original; nil for f ends that. A name
// that cannot be replaced is told in the log, and the script goes on. Lists that the operation would fill, f changes in
// their place. Other values are copies; one that f hands on unchanged, to the original or to who called, is the value
// itself; of the original's answers only the last. Where an object is promised f returns one, or nil if there may be
// none. Who has called the original and returns nothing has forgotten its "return", so "if original(…) and x then
// return true end" is a slip: write "return original(…) and x". A slip in f is told and costs what f was to change: the
// original does its work, unless f has run it with the very arguments that f got; then its answer counts. If f has run
// it with others only, the error is for whoever called. In f its own operation is f once more, which counts as a slip
// when it never ends; so does a loop that calls f on and on. What f raises as error({"text"}) is meant for the caller.
// Two limits: coroutine.yield() fails inside anything that C++ called, and script and code nest 199 deep. Records of
// numbers know + - * /, and values are equal by what they hold. A text passes as bytes, TextOfBytes gives it back.
// Yielding a routine, a task, a tween or Seconds(…) waits for it; task:Get() is the result then. A plain pointer takes
// nil only where its parameter has a default. What a script has made and handed to an operation, or called one on that
// gets another thing, stays for good: C++ may point to it. What no overload has a parameter for is left out, with a
// warning, but for functions, tables and lists: through those a script may expect an answer. Static operations can be
// called on an object, too. What has MoveNext and Current passes for the list of what lies ahead.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Values.h"
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptTable.h"

namespace engine {

class Routine;

/// The one script machine of the process: made on first use, never closed, entered from the main thread only.
struct Scripts {
  /// Finds a module by its name as the script wrote it; none when it has no such module.
  using Loader = Callback<std::optional<Bytes>(std::string)>;

  /// Loaders are asked in the order of adding, before package.path.
  static void AddLoader(Loader loader);
  /// What the first loader that knows the module gives.
  static std::optional<Bytes> Load(const std::string& module);
  /// Takes away what the functions of a module replace.
  static void EndOverridesOf(const std::string& module);
  /// All that Override takes, each with its parameters.
  static std::vector<std::string> Replaceable();
  /// Takes away all that scripts have brought: globals, modules, loaders and what they replace. Whoever runs several
  /// games in one process calls it between them.
  static void Forget();
  /// Frees what C++ no longer holds, and collects a little. At most once a second.
  static void Housekeep();
  /// Begins a collection in spare time before the machine would begin its own, in the middle of a busy frame.
  static void CollectAhead();
  /// A full collection.
  static void CollectAll();
  /// Where the scripts' print goes; to the log when empty.
  static void SetPrint(Callback<void(std::string)> line);
};

/// Runs a chunk and gives what it returns. Without an environment it sees the globals. Throws ScriptError.
ScriptResults RunScript(std::string_view chunk, const std::string& name, ScriptTable environment = {});

/// Runs a chunk over many steps: its coroutine.yield() waits for the next frame, or for the routine that it hands over.
/// A ScriptError reaches whoever awaits it.
Routine RunScriptInSteps(std::string chunk, std::string name);

void TakeScriptGlobal(std::string_view dotted, const TypeInfo& type, void* value);

/// "UIManager.Instance"; T{} when any name in it is missing.
template <class T>
T ScriptGlobal(std::string_view dotted) {
  T value{};
  TakeScriptGlobal(dotted, TypeOf<T>(), &value);
  return value;
}

}  // namespace engine
