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

/// What a call by name hands over: nothing, or one value.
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

/// Calls the operation of that name, with a log line when there is none.
void Call(Ref<Component> target, std::string_view operation, const CallValue& value = {});
/// On those components of the object that have it; "Badge.Show" asks only those of class Badge.
void Call(Ref<SceneObject> target, std::string_view operation, const CallValue& value = {});

/// One call that content has bound.
struct AuthoredCall {
  Ref<SceneObject> Target;
  std::string Operation;
  CallValue Value;
};

/// The calls of a control, event or animation that content has bound. What is raised goes to those without an own
/// value.
class AuthoredCalls {
 public:
  std::vector<AuthoredCall> Calls;

 protected:
  void CallAll(const CallValue& raised) const;
};

/// Authored calls beside callbacks added at run time. Adding twice calls twice, removing takes out both.
template <class... A>
class CallList : public AuthoredCalls {
  static_assert(sizeof...(A) <= 1, "a call by name passes one value at most");

 public:
  using Listener = Callback<void(A...)>;
  CallList() = default;
  CallList(const CallList& other) : AuthoredCalls(other) {}  // listeners belong to one list only
  CallList& operator=(const CallList& other) {
    Calls = other.Calls;
    return *this;
  }

  void Add(Listener listener) { _listeners.Append(std::move(listener)); }
  void Remove(const Listener& listener) { _listeners.Remove(listener); }
  /// The authored calls stay.
  void RemoveAll() { _listeners.Clear(); }
  void Raise(A... arguments) {
    CallAll(CallValue(arguments...));
    _listeners.Raise(arguments...);
  }

 private:
  Listeners<void(A...)> _listeners;
};

}  // namespace engine

namespace engine::describe {

/// A record with the authored calls; scripts add listeners and remove them.
template <class... A>
struct Describe<CallList<A...>> {
  using T = CallList<A...>;
  static void* Authored(void* list) { return static_cast<AuthoredCalls*>(static_cast<T*>(list)); }
  static void Members(ClassInfo& info) {
    info.bases.push_back({&TypeOf<AuthoredCalls>, &Authored});
    DescribeListening<T>::Members(info);
  }
  static void Fill(TypeInfo& type) {
    type.Define(Kind::Class, "CallList");
    type.fill = &Members;
  }
};

}  // namespace engine::describe
