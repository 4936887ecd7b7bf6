#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/objects/Component.h"
#include "engine/core/objects/SceneObject.h"

namespace engine {

/// The argument of a function that is called by name: one value, or none.
class CallValue {
 public:
  CallValue() = default;
  CallValue(bool value) : _value(value) {}
  CallValue(int value) : _value(value) {}
  CallValue(float value) : _value(value) {}
  CallValue(std::string value) : _value(std::move(value)) {}
  CallValue(const char* value) : _value(std::string(value)) {}
  template <class E>
    requires std::is_enum_v<E>
  CallValue(E value) : _value(static_cast<int>(value)) {}
  template <class T>
  CallValue(const Ref<T>& object) : _value(Ref<Tracked>(dynamic_cast<Tracked*>(object.Get()))) {}

  using Value = std::variant<std::monostate, bool, int, float, std::string, Ref<Tracked>>;
  const Value& Get() const { return _value; }
  bool Empty() const { return _value.index() == 0; }

 private:
  Value _value;
};

/// Calls the function with this name. Logs an error if the component has none.
void Call(Ref<Component> target, std::string_view operation, const CallValue& value = {});
/// Calls the function with this name on all components that have one. "Badge.Show" only calls it on components of class
/// Badge. Logs an error if no component has it.
void Call(Ref<SceneObject> target, std::string_view operation, const CallValue& value = {});

/// A function call that was set in a content file: object, name of the function and argument.
struct AuthoredCall {
  Ref<SceneObject> Target;
  std::string Operation;
  CallValue Value;
};

/// The function calls that a content file has set for an event, such as a click or a moment of an animation. Calls
/// without a Value of their own get the value that the event was raised with.
class AuthoredCalls {
 public:
  std::vector<AuthoredCall> Calls;

 protected:
  void CallAll(const CallValue& raised) const;
};

/// An event that makes the calls from the content file, and also calls listeners that were added by code. A listener
/// that was added twice is called twice, and Remove() removes both entries.
template <class... A>
class CallList : public AuthoredCalls {
  static_assert(sizeof...(A) <= 1, "a call by name passes one value at most");

 public:
  using Listener = Callback<void(A...)>;
  CallList() = default;
  CallList(const CallList& other) : AuthoredCalls(other) {}  // copies the content file's calls, but not the listeners
  CallList& operator=(const CallList& other) {
    Calls = other.Calls;
    return *this;
  }

  void Add(Listener listener) { _listeners.Append(std::move(listener)); }
  void Remove(const Listener& listener) { _listeners.Remove(listener); }
  /// Removes the listeners that code has added, but not the calls that a prefab or scene file defines.
  void RemoveAddedListeners() { _listeners.Clear(); }
  void Raise(A... arguments) {
    CallAll(CallValue(arguments...));
    _listeners.Raise(arguments...);
  }

 private:
  Listeners<void(A...)> _listeners;
};

}  // namespace engine

namespace engine::describe {

/// Type description of a CallList: scripts can read and change its calls, and add and remove listeners.
template <class... A>
struct Describe<CallList<A...>> {
  using T = CallList<A...>;
  static void* AsAuthoredCalls(void* list) { return static_cast<AuthoredCalls*>(static_cast<T*>(list)); }
  static void Members(ClassInfo& info) {
    info.bases.push_back({&TypeOf<AuthoredCalls>, &AsAuthoredCalls});
    DescribeListening<T>::Members(info);
  }
  static void Fill(TypeInfo& type) {
    type.SetKindAndName(Kind::Class, "CallList");
    type.fill = &Members;
  }
};

}  // namespace engine::describe
