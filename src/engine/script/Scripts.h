// Manual for the authors of Lua scripts.
//
// Classes: every C++ class is a global, under its full name. Calling the class creates an object. The functions of an
// object are called with a colon. Static functions, fields and properties are used with a dot.
//   local size = Vector2(3, 4)
//   size.x = 5
//   object:SetActive(false)
//   print(Clock.Time(), Tessel.Construct.UserInfoManager.ItemGold)
//
// Lists: the first index is 1. Lua tables can be passed as lists and records.
//   for i, child in ipairs(list) do print(i, child) end
//   spots[1] = { x = 2, y = 3 }
//
// Copies: a record or list that is read from a field can be changed in place. If it is the result of a function, the
// script has its own copy.
//   object.size.x = 5         -- changes the object
//   object:GetSize().x = 5    -- changes only the copy
//
// Destroyed objects: using one is an error. IsNull(object) is true for nil and for a destroyed object.
//   if not IsNull(panel) then panel:Destroy() end
//
// Searching: the class is an argument. FindInTree and FindAllInTree skip inactive objects, unless they get
// In.WholeTree.
//   object:Get(Button)                              -- a component of this object
//   object:FindUpwards(Canvas)                      -- the first one on this object or its parents
//   object:FindInTree(Button)                       -- the first one on this object or its descendants
//   object:FindAllInTree(Button, In.WholeTree)      -- all of them, also on inactive objects
//   FindActiveObject("UIRoot/Badge")                -- the object with this path
//   FindFirstExact(Camera), FindAllExact(Camera)    -- components in all scenes, without derived classes
//
// Waiting: coroutine.yield() waits for the next frame, and coroutine.yield(x) for a time, routine, task or tween. This
// works in scripts that run as a routine, and in overrides of routines. It fails in other functions that C++ calls,
// such as listeners.
//   coroutine.yield(Seconds(0.5))
//   coroutine.yield(task)
//   local result = task:Get()
//
// Overrides: Override(name, f) replaces a C++ function with the Lua function f, and returns the original C++ function.
// If f is nil, the override ends. If the C++ function can't be replaced, an error is logged and the script continues.
//   local original
//   original = Override("ConstructManager.IsCameraAvailable", function(self)
//     return original(self) and not isMapOpen
//   end)
//   Override("ConstructManager.IsCameraAvailable", nil)
//
// Names for Override: "Class.Function" replaces all overloads, "Class.Function(int)" only one, and "Class.Class" the
// constructor.
//
// Results of an override: f must return a value of the same type as the C++ function. Instead of an object, f can
// return nil if the C++ function can return null. If f calls the original and then returns nothing, that is a script
// error:
//   if original(self) and isOpen then return true end    -- wrong: sometimes returns nothing
//   return original(self) and isOpen                     -- right
//
// Arguments of an override: lists and records that the C++ function fills are changed in place.
//   Override("Class.FillList", function(list) list[#list + 1] = 7 end)    -- the caller's list gets longer
//
// All other arguments and results are copies. But if f passes a copy on unchanged, C++ gets the value itself and not
// the copy. For results, this only works with the result of the last call.
//   original(self, place)                        -- the original gets the caller's own `place`
//   local found = original(self) return found    -- the caller gets the value that the original has returned
//
// Script errors in an override are logged, and the original runs instead. If f has already called the original with
// the arguments that f got, the original doesn't run again, and its result is used. If f has only called the original
// with other arguments, the caller gets the error. An error that is raised with a table always goes to the caller:
//   error({ "no such level" })
//
// Endless calls: if f calls the C++ function by its name, this calls f again. Call `original` instead. Endless
// recursion is stopped with a script error, and so is an endless loop that calls f.
//
// Overloads are chosen by the number of arguments, then by their types. Output parameters are additional results:
//   local year, month = Tessel.Construct.UserInfoManager.GetBirthDateWithString("1990.5")
//
// Surplus arguments are ignored with a warning. A surplus function, table or list is an error, because the script may
// expect a result through it. nil is accepted for a plain pointer (T*) only if the parameter has a default value.
//
// Class.Function(object) calls exactly the version of this class, even if a derived class has its own. Static functions
// can also be called on an object.
//   object:Name()        -- the version of the object's own class
//   Base.Name(object)    -- the version of the class Base
//
// Operators: records that contain only numbers have + - * /. Values are equal if their content is equal.
//   Vector2(1, 2) + Vector2(1, 2) == 2 * Vector2(1, 2)
//
// Bytes: a text can be passed as bytes. TextOfBytes() converts bytes to a text.
//   print(TextOfBytes(bytes))
//
// Iterators: an object with MoveNext() and Current can be passed as a list. The list contains the elements that the
// object has not reached yet.
//
// Memory: C++ may keep a plain pointer or reference that it has got. So an object that a script has created is never
// freed after it was passed to C++ in this way. The same is true for `a` after a:Function(b), if `b` is an object,
// because `b` may have stored a pointer to `a`.
//
// Depth: calls from C++ to scripts can be nested up to 199 deep.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Values.h"
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptTable.h"

namespace engine {

class Routine;

/// The only Lua state of the process. It is created on first use, never closed, and only used on the main thread.
struct Scripts {
  /// Returns the source text of a module, or nullopt if the loader doesn't know the module. The name is exactly what
  /// the script passed to require().
  using Loader = Callback<std::optional<Bytes>(std::string)>;

  /// Loaders are asked in the order in which they were added, and before package.path.
  static void AddLoader(Loader loader);
  /// Returns the source text from the first loader that knows the module, or nullopt.
  static std::optional<Bytes> Load(const std::string& module);
  /// Removes all overrides whose functions were written in this module.
  static void RemoveOverridesOf(const std::string& module);
  /// Returns the names of all C++ functions that scripts can override, with their parameters:
  /// "ConstructManager.SetCameraAvailable(bool)".
  static std::vector<std::string> OverridableFunctions();
  /// Removes everything that scripts have added: globals, modules, loaders and overrides. Call this between two games
  /// in one process.
  static void ResetToInitialState();
  /// Releases the Lua values that C++ no longer uses.
  static void ReleaseValuesUnusedByCpp();
  /// Starts a garbage collection in spare time, before Lua would start its own in the middle of a busy frame.
  static void StartGarbageCollectionIfDue();
  /// Runs a full garbage collection now.
  static void CollectAllGarbage();
  /// Sets the function that gets the lines of the scripts' print(). If it is empty, they go to the log.
  static void SetPrint(Callback<void(std::string)> line);
};

/// Runs a chunk and returns its results. `environment` contains the globals of the chunk. If `environment` is empty,
/// the chunk uses the usual globals. Throws ScriptError.
ScriptResults RunScript(std::string_view chunk, const std::string& name, ScriptTable environment = {});

/// Runs a chunk as a routine. In the chunk, coroutine.yield() waits for the next frame, and coroutine.yield(x) until x
/// has ended. A ScriptError goes to the code that awaits the routine.
Routine RunScriptAsRoutine(std::string chunk, std::string name);

void ReadScriptGlobal(std::string_view dotted, const TypeInfo& type, void* value);

/// Returns the global with a dotted name, such as "UIManager.Instance". Returns T{} if it doesn't exist or has another
/// type.
template <class T>
T ScriptGlobal(std::string_view dotted) {
  T value{};
  ReadScriptGlobal(dotted, TypeOf<T>(), &value);
  return value;
}

}  // namespace engine
