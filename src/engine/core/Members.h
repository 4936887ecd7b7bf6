// What the generated tables of classes are written with.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/TypeInfo.h"
#include "engine/script/Slot.h"

namespace engine::describe {

enum Mark : uint8_t { Authored = 1, Static = 2, Constant = 4, Property = 8, Pure = 16 };

template <class C>
void AddClass(std::string_view name, void (*fill)(ClassInfo&)) {
  TypeInfo& type = Types::Add(typeid(C), name, Kind::Class);
  Life<C>(type);
  type.fill = fill;
}
/// An enumeration lives as the number that it is.
void AddEnum(const std::type_info& id, std::string_view name, const TypeInfo& number,
             std::initializer_list<Enumerator> enumerators);

/// A reference to a thing with an identity gives a pointer to it, one to a value gives a copy.
template <class R, class Value = std::remove_cvref_t<R>>
constexpr bool GivesPointer = std::is_reference_v<R> && (std::is_base_of_v<Tracked, Value> || !Copyable<Value>);
template <class R>
using Given = std::conditional_t<GivesPointer<R>, std::remove_reference_t<R>*, std::remove_cvref_t<R>>;

template <class R, class Call>
void Store(void* result, Call&& call) {
  if constexpr (std::is_void_v<R>)
    call();
  else if constexpr (GivesPointer<R>)
    new (result) Given<R>(&call());
  else
    new (result) Given<R>(call());
}

/// An argument as the operation wants it.
template <class A>
A Take(void* at) {
  using Value = std::remove_cvref_t<A>;
  if constexpr (std::is_reference_v<A> || Copyable<Value>)
    return static_cast<A>(As<Value>(at));
  else
    return std::move(As<Value>(at));
}

template <class A>
constexpr ParameterInfo Parameter{
    {}, &TypeOf<std::remove_cvref_t<A>>, std::is_lvalue_reference_v<A> && !std::is_const_v<std::remove_reference_t<A>>};

/// What the type of an operation's pointer tells.
template <class Operation>
struct Shape;
template <class C, class R, class... A>
struct Shape<R (C::*)(A...)> {
  using Object = C;
  using Result = R;
  using Arguments = std::tuple<A...>;
  static constexpr ParameterInfo Parameters[sizeof...(A) + 1] = {Parameter<A>..., {}};
};
template <class C, class R, class... A>
struct Shape<R (C::*)(A...) const> : Shape<R (C::*)(A...)> {};
template <class R, class... A>
struct Shape<R (*)(A...)> : Shape<R (Tracked::*)(A...)> {
  using Object = void;
};

/// Calls an operation through its pointer. The generated tables bring closures where a pointer cannot say what is
/// meant.
template <auto Pointer>
struct Through {
  template <class C, class... A>
  decltype(auto) operator()(C& object, A&&... arguments) const {
    return (object.*Pointer)(std::forward<A>(arguments)...);
  }
};
template <class R, class... A, R (*Pointer)(A...)>
struct Through<Pointer> {
  R operator()(A... arguments) const { return Pointer(std::forward<A>(arguments)...); }
};

template <auto Pointer, class Way, size_t... I>
void Enter(void* self, void* const* arguments, void* result) {
  using S = Shape<decltype(Pointer)>;
  Store<typename S::Result>(result, [&]() -> typename S::Result {
    if constexpr (std::is_void_v<typename S::Object>)
      return Way()(Take<std::tuple_element_t<I, typename S::Arguments>>(arguments[I])...);
    else
      return Way()(As<typename S::Object>(self), Take<std::tuple_element_t<I, typename S::Arguments>>(arguments[I])...);
  });
}
template <auto Pointer, class Way, size_t... I>
constexpr OperationInfo::Thunk EntryOf(std::index_sequence<I...>) {
  return &Enter<Pointer, Way, I...>;
}
constexpr size_t All = SIZE_MAX;
template <auto Pointer, class Way, size_t Count>
constexpr OperationInfo::Thunk Entry = EntryOf<Pointer, Way>(
    std::make_index_sequence<Count == All ? std::tuple_size_v<typename Shape<decltype(Pointer)>::Arguments> : Count>());

void* Address(const volatile auto& value) { return const_cast<void*>(static_cast<const volatile void*>(&value)); }

/// What the replacement of an operation that gives a reference has answered outlives the call like a field: one for
/// each object and arguments, which make its key as far as their values can be compared.
std::string AnswerKey(const void* slot, void* const* values, std::initializer_list<TypeQuestion> types);
void* KeptAnswer(const std::string& key, const CallTarget& target, void* const* values, const TypeInfo& type);

/// Hands the calls that come to a slot over to its replacement.
template <auto Which, class To = typename Slot<Which>::To>
class Replaced;
template <auto Which, class R, class... A>
class Replaced<Which, R (*)(A...)> {
  static constexpr bool HasObject = !std::is_pointer_v<decltype(Which)>;

 public:
  static void Set(std::shared_ptr<CallTarget> replacement) {
    _target = std::move(replacement);
    Slot<Which>::to = _target ? &Call : nullptr;
  }

 private:
  static R Call(A... arguments) {
    void* values[] = {Address(arguments)..., nullptr};
    std::string key;
    if constexpr (std::is_reference_v<R> && !GivesPointer<R>)
      key = AnswerKey(&Slot<Which>::to, values, {&TypeOf<std::remove_cvref_t<A>>...});
    if constexpr (HasObject) values[0] = *static_cast<void**>(values[0]);
    auto target = _target;  // the call may replace the replacement
    if constexpr (std::is_void_v<R>) {
      target->Call(values, nullptr);
    } else if constexpr (GivesPointer<R>) {
      Given<R> thing = nullptr;
      target->Call(values, &thing);
      if (!thing) throw MissingObject();
      return static_cast<R>(*thing);
    } else if constexpr (std::is_reference_v<R>) {
      return As<std::remove_cvref_t<R>>(KeptAnswer(key, *target, values, TypeOf<std::remove_cvref_t<R>>()));
    } else if constexpr (std::is_default_constructible_v<R>) {
      R result{};
      target->Call(values, &result);
      return result;
    } else {
      throw std::logic_error("a replacement cannot make a " + TypeOf<R>().name);
    }
  }

  static inline std::shared_ptr<CallTarget> _target;
};

template <auto Which, OperationInfo::Thunk Exact>
void RunPastSlot(void* self, void* const* arguments, void* result) {
  PastSlot past(&Slot<Which>::to);
  Exact(self, arguments, result);
}

template <class T>
struct StoredAs {
  using Type = std::remove_cv_t<T>;
};
template <class T, size_t N>
struct StoredAs<T[N]> {
  using Type = std::array<T, N>;
};

/// Fills the description of one class.
class MembersBase {
 protected:
  explicit MembersBase(ClassInfo& info) : _info(info) {}
  void AddField(std::string_view name, TypeQuestion type, void* (*at)(void*), int marks);
  /// The names of the parameters stand in one text, with commas between them.
  static OperationInfo& Add(std::vector<OperationInfo>& list, std::string_view name, std::string_view signature,
                            std::string_view parameters, const ParameterInfo* types);
  OperationInfo& AddOperation(std::string_view name, std::string_view signature, std::string_view parameters,
                              const ParameterInfo* types, TypeQuestion result, OperationInfo::Thunk call, int marks);

  ClassInfo& _info;
};

template <class C>
class Members : MembersBase {
 public:
  explicit Members(ClassInfo& info) : MembersBase(info) {
    constexpr bool Polymorphic = std::is_polymorphic_v<C>;
    constexpr bool Makes = std::is_default_constructible_v<C> && !std::is_abstract_v<C>;
    info.abstract = std::is_abstract_v<C>;
    if constexpr (Makes) info.makeShared = []() -> std::shared_ptr<void> { return std::shared_ptr<C>(new C()); };
    if constexpr (std::is_base_of_v<Tracked, C>)
      info.asTracked = [](void* object) -> Tracked* { return static_cast<C*>(object); };
    else if constexpr (Polymorphic)
      info.asTracked = [](void* object) { return dynamic_cast<Tracked*>(static_cast<C*>(object)); };
    if constexpr (Polymorphic) {
      info.fromTracked = [](Tracked* object) -> void* { return dynamic_cast<C*>(object); };
      info.dynamicType = [](const void* object) -> const std::type_info& { return typeid(As<C>(object)); };
      info.whole = [](void* object) { return dynamic_cast<void*>(static_cast<C*>(object)); };
    }
    if constexpr (std::is_base_of_v<Component, C>) {
      if constexpr (Makes) info.makeComponent = []() -> Component* { return new C(); };
      info.steps = StepsOf<C>();
      if constexpr (requires { C::FrameOrder; }) info.frameOrder = C::FrameOrder;
    }
  }

  template <class B>
  void Base() {
    _info.bases.push_back({&TypeOf<B>, [](void* object) -> void* { return static_cast<B*>(static_cast<C*>(object)); }});
  }

  template <auto Pointer>
  void Field(std::string_view name, int marks = 0) {
    if constexpr (std::is_member_object_pointer_v<decltype(Pointer)>) {
      using T = std::remove_reference_t<decltype(std::declval<C&>().*Pointer)>;
      AddField(
          name, &TypeOf<typename StoredAs<T>::Type>, [](void* object) { return Address(As<C>(object).*Pointer); },
          marks | (std::is_const_v<T> ? Constant : 0));
    } else {
      using T = std::remove_pointer_t<decltype(Pointer)>;
      AddField(
          name, &TypeOf<typename StoredAs<T>::Type>, [](void*) { return Address(*Pointer); },
          marks | Static | (std::is_const_v<T> ? Constant : 0));
    }
  }
  /// What no pointer to a member can lead to: references, and constants without a place.
  template <class T>
  void Field(std::string_view name, void* (*at)(void*), int marks) {
    AddField(name, &TypeOf<typename StoredAs<std::remove_reference_t<T>>::Type>, at, marks);
  }
  template <auto Pointer, class Exact = Through<Pointer>>
  OperationInfo& Operation(std::string_view name, std::string_view signature, std::string_view parameters,
                           int marks = 0, Exact = {}) {
    using S = Shape<decltype(Pointer)>;
    OperationInfo& operation =
        AddOperation(name, signature, parameters, S::Parameters, &TypeOf<Given<typename S::Result>>,
                     Entry<Pointer, Through<Pointer>, All>, marks);
    if (!(marks & Pure)) operation.exact = Entry<Pointer, Exact, All>;
    return operation;
  }
  /// One whose source has a guard.
  template <auto Pointer, class Exact = Through<Pointer>>
  void Replaceable(std::string_view name, std::string_view signature, std::string_view parameters, int marks = 0,
                   Exact exact = {}) {
    OperationInfo& operation = Operation<Pointer>(name, signature, parameters, marks, exact);
    operation.original = &RunPastSlot<Pointer, Entry<Pointer, Exact, All>>;
    operation.replace = &Replaced<Pointer>::Set;
  }
  /// The same with fewer arguments: defaults stand for the others.
  template <auto Pointer, size_t Count, class Call, class Exact = Call>
  void Fewer(std::string_view name, std::string_view signature, std::string_view parameters, int marks, Call,
             Exact = {}) {
    using S = Shape<decltype(Pointer)>;
    OperationInfo& operation = AddOperation(name, signature, parameters, S::Parameters,
                                            &TypeOf<Given<typename S::Result>>, Entry<Pointer, Call, Count>, marks);
    if (!(marks & Pure)) operation.exact = Entry<Pointer, Exact, Count>;
  }

  template <class... A>
  OperationInfo& Constructor(std::string_view signature, std::string_view parameters) {
    static constexpr ParameterInfo Types[sizeof...(A) + 1] = {Parameter<A>..., {}};
    OperationInfo& made = Add(_info.constructors, {}, signature, parameters, Types);
    made.result = &TypeOf<C>;
    if constexpr (!std::is_abstract_v<C>) made.call = &Make<A...>;
    return made;
  }
  template <class... A>
  void ReplaceableConstructor(std::string_view signature, std::string_view parameters) {
    OperationInfo& made = Constructor<A...>(signature, parameters);
    made.original = &RunBody<A...>;
    made.replace = &Replaced<engine::Constructor<void(C*, A...)>{}>::Set;
  }

 private:
  template <class... A>
  static void Make(void*, [[maybe_unused]] void* const* arguments, void* result) {
    [&]<size_t... I>(std::index_sequence<I...>) {
      new (result) C(Take<A>(arguments[I])...);
    }(std::index_sequence_for<A...>());
  }
  template <class... A>
  static void RunBody(void* self, [[maybe_unused]] void* const* arguments, void*) {
    [&]<size_t... I>(std::index_sequence<I...>) {
      ConstructorBody<void(C*, A...)>::Run(static_cast<C*>(self), Take<A>(arguments[I])...);
    }(std::index_sequence_for<A...>());
  }
};

}  // namespace engine::describe
