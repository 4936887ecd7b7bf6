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
/// What the running program knows of T. Free on every thread.
template <class T>
const TypeInfo& TypeOf();
/// The question itself, kept where a type may not be known yet.
using TypeQuestion = const TypeInfo& (*)();

enum class Kind : uint8_t {
  Nothing,  // void
  Bool,
  Integer,   // of any width
  Number,    // float, double
  Text,      // std::string
  TextView,  // std::string_view: an argument that lasts for the call
  Enum,
  Class,   // a record, component, manager or other class of the program
  Holder,  // T*, Ref, Asset, shared_ptr, unique_ptr
  List,    // vector, array, Queue
  Table,   // also OrderedSet
  Optional,
  Function,  // Callback
  Opaque     // can only be passed on
};

struct ListInfo {
  TypeQuestion element;
  int (*count)(const void* list);
  void* (*at)(void* list, int index);
  bool (*resize)(void* list, int count);  // false: the length is fixed and differs
};

struct TableInfo {
  TypeQuestion key, value;
  int (*count)(const void* table);
  void* (*find)(void* table, const void* key);  // none when absent
  void* (*make)(void* table, const void* key);  // the value, made when absent
  bool (*remove)(void* table, const void* key);
  void (*walk)(void* table, const std::function<void(const void* key, void* value)>& step);
  bool isSet = false;  // only its keys count
};

enum class Hold : uint8_t { Pointer, Ref, Counted, Owned };  // T*; Ref; Asset and shared_ptr; unique_ptr

struct HolderInfo {
  TypeQuestion target;
  Hold hold;
  void* (*get)(const void* holder);                                               // none when empty or gone
  std::shared_ptr<void> (*share)(const void* holder);                             // only Counted
  void (*set)(void* holder, void* target, const std::shared_ptr<void>& counted);  // counted: only for Counted
  bool checked = false;      // using an empty one is an error, not the end of the program
  bool isNeverNone = false;  // nobody looks whether it is empty
};

struct OptionalInfo {
  TypeQuestion value;
  void* (*get)(const void* optional);  // none when absent
  void* (*make)(void* optional);       // the value, made when absent
  void (*reset)(void* optional);
};

struct FunctionInfo {
  TypeQuestion result;
  std::vector<TypeQuestion> parameters;
  bool (*set)(const void* callback);
  void (*call)(const void* callback, void* const* arguments, void* result);  // result: raw room for its type
  const CallTarget* (*target)(const void* callback);                         // none for callbacks made by C++
  void (*fill)(void* callback, std::shared_ptr<CallTarget> target);
};

struct Enumerator {
  std::string_view name;
  int64_t value;
};

struct FieldInfo {
  std::string_view name;
  TypeQuestion type;
  void* (*at)(void* owner);  // owner: none for static ones
  bool isStatic = false;
  bool authored = false;  // filled from content
  bool constant = false;
};

struct ParameterInfo {
  std::string_view name;
  TypeQuestion type;
  bool out = false;  // a reference that the operation writes to
  bool hasDefault = false;
};

struct OperationInfo {
  using Thunk = void (*)(void* self, void* const* arguments, void* result);  // result: raw room for its type
  std::string_view name;
  std::string_view signature;  // "(int,std::string)", which tells overloads apart
  TypeQuestion result;
  std::vector<ParameterInfo> parameters;
  Thunk call;             // the most derived version
  Thunk exact = nullptr;  // this class's own version; none when it has no body
  bool isStatic = false;
  bool property = false;  // scripts read the getter "Progress" as a field and write it through "SetProgress"
  // The override slot; both none for operations without one.
  Thunk original = nullptr;  // this class's own body, past the slot
  /// Puts a replacement into the slot, or empties it. Its Call gets the object (unless static), then the arguments;
  /// an error in it reaches the operation's caller.
  void (*replace)(std::shared_ptr<CallTarget> replacement) = nullptr;
};

/// A script gets a copy of what an operation refers to. This tells where the value itself lies: behind an original for
/// its replacement, and behind a replacement that has handed it on for who called.
struct Referred {
  static constinit inline void* to = nullptr;  // none for what is no reference to a value
};

/// Answers the operations of an interface for something outside C++, such as a script's table.
class InterfaceTarget {
 public:
  virtual ~InterfaceTarget() = default;
  /// The result lies ready with its default value.
  virtual void Call(const OperationInfo& operation, void* const* arguments, void* result) = 0;
};

struct BaseInfo {
  TypeQuestion type;
  void* (*up)(void* object);
};

/// What a class is made of; filled at the first question, in order of declaration.
struct ClassInfo {
  std::vector<BaseInfo> bases;
  std::vector<FieldInfo> fields;
  std::vector<OperationInfo> operations;    // overloads too; one entry for each count of arguments that defaults allow
  std::vector<OperationInfo> constructors;  // make the object in the result's room
  std::shared_ptr<void> (*makeShared)() = nullptr;  // by its default constructor; none when it has none
  void* (*fromTracked)(Tracked* object) = nullptr;  // none when the object is of another class
  Tracked* (*asTracked)(void* object) = nullptr;    // none for classes that are not tracked
  const std::type_info& (*dynamicType)(const void* object) = nullptr;  // of the most derived class
  void* (*whole)(void* object) = nullptr;                              // the most derived object itself
  std::shared_ptr<void> (*standIn)(std::shared_ptr<InterfaceTarget> target) = nullptr;  // only interfaces
  class Component* (*makeComponent)() = nullptr;  // only components that can be made
  uint16_t steps = 0;                             // the frame steps it overrides, a bit each (Component.h)
  int frameOrder = 0;
  bool abstract = false;
};

struct TypeInfo {
  std::string name;  // with dots: "int", "List<Tessel.Reward>", "Tessel.Construct.UserItemData"
  Kind kind = Kind::Opaque;
  const std::type_info* id = nullptr;
  size_t size = 0, align = 1;
  bool plain = false;  // dropping it does nothing
  // A value's life; absent where the type forbids it.
  void (*make)(void* at) = nullptr;
  void (*copy)(void* at, const void* from) = nullptr;
  void (*move)(void* at, void* from) = nullptr;
  void (*assign)(void* to, const void* from) = nullptr;
  void (*drop)(void* at) = nullptr;
  // Numbers of all kinds, enumerations and bool.
  int64_t (*getInteger)(const void* at) = nullptr;
  void (*setInteger)(void* at, int64_t value) = nullptr;
  double (*getNumber)(const void* at) = nullptr;
  void (*setNumber)(void* at, double value) = nullptr;
  // One of these, by kind.
  const ListInfo* list = nullptr;
  const TableInfo* table = nullptr;
  const HolderInfo* holder = nullptr;
  const OptionalInfo* optional = nullptr;
  const FunctionInfo* function = nullptr;
  google::protobuf::Message* (*message)(void* at) = nullptr;  // messages of proto/
  std::vector<Enumerator> enumerators;

  /// The members of a class, its own ones only.
  const ClassInfo& Class() const;
  std::string_view ShortName() const;  // behind the last dot
  /// Looks through the bases too, the derived class first.
  const FieldInfo* Field(std::string_view name) const;
  bool Is(const TypeInfo& base) const;
  void Define(Kind itsKind, std::string itsName) {
    kind = itsKind;
    name = std::move(itsName);
  }
  /// The same object as one of its bases; none when it is not one.
  void* Up(void* object, const TypeInfo& base) const;

  void (*fill)(ClassInfo&) = nullptr;  // written by the type scanner

 private:
  mutable std::once_flag _filled;
  mutable ClassInfo _class;
};

/// All classes and enumerations by name, listed by the code that the type scanner writes.
struct Types {
  /// Full name with dots, without "engine."; a game's class goes before the platform's. None when unknown.
  static const TypeInfo* Find(std::string_view name);
  /// An unknown type answers as Opaque.
  static const TypeInfo& Get(const std::type_info& id);
  static std::span<const TypeInfo* const> All();

  /// A description that lives as long as the program.
  static const TypeInfo& Make(void (*life)(TypeInfo&), void (*kind)(TypeInfo&));
  /// Called by the scanner's code before anything else runs.
  static TypeInfo& Add(const std::type_info& id, std::string_view name, Kind kind);
};

/// A value of any type, made from its description; lives as long as this does.
class AnyValue {
 public:
  explicit AnyValue(const TypeInfo& type);
  AnyValue(AnyValue&& other) noexcept;
  ~AnyValue();
  const TypeInfo& Type() const { return *_type; }
  void* At() const { return _at; }

 private:
  const TypeInfo* _type;
  void* _at;
};

}  // namespace engine

#include "engine/core/types/Describe.h"
