#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <typeinfo>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Callback.h"
#include "engine/core/OrderedSet.h"
#include "engine/core/Queue.h"
#include "engine/core/Shared.h"
#include "engine/core/Table.h"
#include "engine/core/Tracked.h"

namespace google::protobuf {
class Message;
}

namespace engine {

struct TypeInfo;
/// Returns the run-time description of T. Can be called on any thread.
template <class T>
const TypeInfo& TypeOf();
/// A pointer to the function TypeOf<T>. Used where T may not be registered yet.
using TypeGetter = const TypeInfo& (*)();

enum class Kind : uint8_t {
  Nothing,  // void
  Bool,
  Integer,   // all sizes, signed and unsigned
  Number,    // float, double
  Text,      // std::string
  TextView,  // std::string_view; only valid during the call
  Enum,
  Class,   // a record, component, manager or other class of the program
  Holder,  // T*, Ref, Asset, shared_ptr, unique_ptr
  List,    // vector, array, Queue
  Table,   // Table, OrderedSet
  Optional,
  Function,  // Callback
  Opaque     // any other type: scripts can only pass it on
};

struct ListInfo {
  TypeGetter element;
  int (*count)(const void* list);
  void* (*at)(void* list, int index);
  bool (*resize)(void* list, int count);  // returns false if the list can't have this length
};

struct TableInfo {
  TypeGetter key, value;
  int (*count)(const void* table);
  void* (*find)(void* table, const void* key);  // returns null if the key doesn't exist
  void* (*make)(void* table, const void* key);  // returns the value; adds the key if it doesn't exist
  bool (*remove)(void* table, const void* key);
  void (*walk)(void* table, const std::function<void(const void* key, void* value)>& step);
  bool isSet = false;  // true for OrderedSet: only the keys matter
};

/// The kinds of pointers. Pointer: T*, Link and Always. Counted: Asset, Shared and shared_ptr. Owned: Owned and
/// unique_ptr.
enum class Ownership : uint8_t { Pointer, Ref, Counted, Owned };

struct HolderInfo {
  TypeGetter target;
  Ownership hold;
  /// Returns the object to which the pointer points. Returns null if the pointer is empty or the object was destroyed.
  void* (*get)(const void* holder);
  /// Returns the pointer as a shared_ptr. Only for Ownership::Counted.
  std::shared_ptr<void> (*share)(const void* holder);
  /// Makes the pointer point to `target`. `counted` is only used for Ownership::Counted: it is a shared_ptr to the
  /// target.
  void (*set)(void* holder, void* target, const std::shared_ptr<void>& counted);
  bool checked = false;      // true: using the pointer while it is empty throws MissingObject
  bool isNeverNull = false;  // true for Always: callers don't check for null
};

struct OptionalInfo {
  TypeGetter value;
  void* (*get)(const void* optional);  // returns null if there is no value
  void* (*make)(void* optional);       // returns the value; creates it if there is none
  void (*reset)(void* optional);
};

struct FunctionInfo {
  TypeGetter result;
  std::vector<TypeGetter> parameters;
  bool (*set)(const void* callback);
  /// Calls the callback. The result is constructed in the uninitialised memory at `result`.
  void (*call)(const void* callback, void* const* arguments, void* result);
  /// Returns the script function that the callback calls. Returns null if the callback calls a C++ function.
  const CallTarget* (*target)(const void* callback);
  void (*fill)(void* callback, std::shared_ptr<CallTarget> target);
};

struct Enumerator {
  std::string_view name;
  int64_t value;
};

struct FieldInfo {
  std::string_view name;
  TypeGetter type;
  void* (*at)(void* owner);  // `owner` is null for static fields
  bool isStatic = false;
  bool authored = false;  // content files can set the field
  bool constant = false;
};

struct ParameterInfo {
  std::string_view name;
  TypeGetter type;
  bool out = false;  // a non-const reference: the function can change the argument
  bool hasDefault = false;
};

struct OperationInfo {
  /// Calls a C++ function by pointers to its arguments. The result is constructed in the uninitialised memory at
  /// `result`.
  using Thunk = void (*)(void* self, void* const* arguments, void* result);
  std::string_view name;
  std::string_view signature;  // "(int,std::string)"; distinguishes overloads
  TypeGetter result;
  std::vector<ParameterInfo> parameters;
  Thunk call;  // calls the function, or its override in a derived class
  /// Calls exactly this class's version of a virtual function. Null if the function has no body.
  Thunk exact = nullptr;
  bool isStatic = false;
  bool property = false;  // scripts read the getter "Progress" like a field, and call "SetProgress" to write it
  // `original` and `replace` are only set for functions that scripts can override.
  Thunk original = nullptr;  // runs the C++ code even if a script overrides it
  /// Sets the override, or removes it if `replacement` is null. The override gets the object (unless the function is
  /// static), then the arguments. Its exceptions reach the caller of the function.
  void (*replace)(std::shared_ptr<CallTarget> replacement) = nullptr;
};

/// Remembers to which C++ value a result refers. If a C++ function returns a reference, a script only gets a copy of
/// the value, and `to` is the address of the value itself. So if an override returns the copy unchanged, its C++ caller
/// still gets a reference to the value itself.
struct ReferenceResult {
  static constinit inline void* to = nullptr;  // null if the last function didn't return a reference to a value
};

/// Implements the functions of a C++ interface outside of C++, for example with a Lua table.
class InterfaceTarget {
 public:
  virtual ~InterfaceTarget() = default;
  /// `result` points to a default value, which Call() overwrites. It is null if the function returns void.
  virtual void Call(const OperationInfo& operation, void* const* arguments, void* result) = 0;
};

struct BaseInfo {
  TypeGetter type;
  void* (*up)(void* object);
};

/// The members of a class, in the order of their declaration. Filled when TypeInfo::Class() is first called.
struct ClassInfo {
  std::vector<BaseInfo> bases;
  std::vector<FieldInfo> fields;
  /// Each overload has an entry. A function with default arguments has one entry for each possible number of arguments.
  std::vector<OperationInfo> operations;
  /// The constructors create the object in the memory at `result`.
  std::vector<OperationInfo> constructors;
  /// Creates an object with the default constructor. Null if there is none.
  std::shared_ptr<void> (*makeShared)() = nullptr;
  /// Casts the object to this class. Returns null if the object is not of this class.
  void* (*fromTracked)(Tracked* object) = nullptr;
  /// Casts the object to Tracked. Returns null if its class is not derived from Tracked.
  Tracked* (*asTracked)(void* object) = nullptr;
  /// Returns the actual class of the object, which can be a derived class.
  const std::type_info& (*dynamicType)(const void* object) = nullptr;
  /// If `object` points to the part of an object that belongs to a base class, returns the address of the whole object.
  void* (*whole)(void* object) = nullptr;
  /// Only for interfaces: creates an object whose functions call `target`.
  std::shared_ptr<void> (*standIn)(std::shared_ptr<InterfaceTarget> target) = nullptr;
  /// Creates a component. Only set for components that have a default constructor.
  class Component* (*makeComponent)() = nullptr;
  uint16_t steps = 0;  // the steps that the class overrides, as bits of Steps (Component.h)
  int frameOrder = 0;
  bool abstract = false;
};

struct TypeInfo {
  std::string name;  // with dots: "int", "List<Tessel.Reward>", "Tessel.Construct.UserItemData"
  Kind kind = Kind::Opaque;
  const std::type_info* id = nullptr;
  size_t size = 0, align = 1;
  bool plain = false;  // the destructor does nothing
  // Functions that create, copy and destroy a value. Null if the type doesn't allow it.
  void (*make)(void* at) = nullptr;
  void (*copy)(void* at, const void* from) = nullptr;
  void (*move)(void* at, void* from) = nullptr;
  void (*assign)(void* to, const void* from) = nullptr;
  void (*drop)(void* at) = nullptr;
  // getInteger and setInteger exist for numbers, bool and enumerations. getNumber and setNumber exist for numbers and
  // bool.
  int64_t (*getInteger)(const void* at) = nullptr;
  void (*setInteger)(void* at, int64_t value) = nullptr;
  double (*getNumber)(const void* at) = nullptr;
  void (*setNumber)(void* at, double value) = nullptr;
  // Only the pointer that matches `kind` is set.
  const ListInfo* list = nullptr;
  const TableInfo* table = nullptr;
  const HolderInfo* holder = nullptr;
  const OptionalInfo* optional = nullptr;
  const FunctionInfo* function = nullptr;
  google::protobuf::Message* (*message)(void* at) = nullptr;  // only for protobuf messages
  std::vector<Enumerator> enumerators;

  /// Returns the members that the class itself declares, without those of its base classes.
  const ClassInfo& Class() const;
  std::string_view ShortName() const;  // the part after the last dot
  /// Finds a field by its name. Searches the class itself first, then its base classes. Returns null if there is no
  /// such field.
  const FieldInfo* Field(std::string_view name) const;
  bool Is(const TypeInfo& base) const;
  void SetKindAndName(Kind itsKind, std::string itsName) {
    kind = itsKind;
    name = std::move(itsName);
  }
  /// Converts a pointer to this class into a pointer to a base class. Returns null if `base` is not a base class.
  void* Upcast(void* object, const TypeInfo& base) const;

  void (*fill)(ClassInfo&) = nullptr;  // fills the ClassInfo; usually generated code

 private:
  mutable std::once_flag _filled;
  mutable ClassInfo _class;
};

/// The list of all classes and enumerations. Generated code fills it when the program starts.
struct Types {
  /// Finds a type by its full name, with dots and without "engine.", for example "Tessel.Reward". If the game and the
  /// engine have a class of the same name, returns the game's class. Returns null if there is no such type.
  static const TypeInfo* Find(std::string_view name);
  /// Returns the description of a type. If the type isn't registered, its kind is Opaque.
  static const TypeInfo& Get(const std::type_info& id);
  static std::span<const TypeInfo* const> All();

  /// Creates a description that is never destroyed.
  static const TypeInfo& Make(void (*life)(TypeInfo&), void (*kind)(TypeInfo&));
  /// Registers a type. Only called by generated code, when the program starts.
  static TypeInfo& Add(const std::type_info& id, std::string_view name, Kind kind);
};

/// Contains a value of any type. The constructor creates a default value, the destructor destroys it.
class AnyValue {
 public:
  explicit AnyValue(const TypeInfo& type);
  AnyValue(AnyValue&& other) noexcept;
  ~AnyValue();
  const TypeInfo& Type() const { return *_type; }
  void* At() const { return _value; }

 private:
  const TypeInfo* _type;
  void* _value;
};

}  // namespace engine

#include "engine/core/types/Describe.h"
