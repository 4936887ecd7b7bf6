// How each kind of C++ type answers TypeOf. Included by TypeInfo.h alone.
#pragma once

namespace engine::describe {

/// Things with an identity are no values. Containers claim to be copyable whatever they hold, and so do the classes
/// that have such a container: the generated tables name those.
template <class T>
constexpr bool Copyable = std::is_copy_constructible_v<T> && !std::is_base_of_v<Tracked, T>;
template <class T>
constexpr bool Movable = std::is_move_constructible_v<T> && !std::is_base_of_v<Tracked, T>;
template <class E>
constexpr bool Copyable<std::vector<E>> = Copyable<E>;
template <class E, size_t N>
constexpr bool Copyable<std::array<E, N>> = Copyable<E>;
template <class T>
constexpr bool Copyable<std::optional<T>> = Copyable<T>;
template <class K, class V>
constexpr bool Copyable<Table<K, V>> = Copyable<K> && Copyable<V>;

template <class T>
void Life(TypeInfo& type) {
  type.id = &typeid(T);
  type.size = sizeof(T);
  type.align = alignof(T);
  if constexpr (std::is_default_constructible_v<T>) type.make = [](void* at) { new (at) T(); };
  if constexpr (Copyable<T>) type.copy = [](void* at, const void* from) { new (at) T(*static_cast<const T*>(from)); };
  if constexpr (Movable<T>) type.move = [](void* at, void* from) { new (at) T(std::move(*static_cast<T*>(from))); };
  if constexpr (Copyable<T> && std::is_copy_assignable_v<T>)
    type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  type.plain = std::is_trivially_destructible_v<T>;
  if constexpr (std::is_destructible_v<T>) type.drop = [](void* at) { static_cast<T*>(at)->~T(); };
}

template <class T>
void Numeric(TypeInfo& type) {
  type.getInteger = [](const void* at) { return static_cast<int64_t>(*static_cast<const T*>(at)); };
  type.setInteger = [](void* at, int64_t value) { *static_cast<T*>(at) = static_cast<T>(value); };
  if constexpr (!std::is_enum_v<T>) {
    type.getNumber = [](const void* at) { return static_cast<double>(*static_cast<const T*>(at)); };
    type.setNumber = [](void* at, double value) { *static_cast<T*>(at) = static_cast<T>(value); };
  }
}

template <class T>
T& As(void* at) {
  return *static_cast<T*>(at);
}
template <class T>
const T& As(const void* at) {
  return *static_cast<const T*>(at);
}

/// Classes and enumerations: what the scanner listed.
template <class T>
struct Describe {
  static constexpr bool Listed = std::is_class_v<T> || std::is_enum_v<T> || std::is_union_v<T>;
  static void Fill(TypeInfo& type) {
    if constexpr (std::is_same_v<T, bool>) {
      type.kind = Kind::Bool, type.name = "bool", Numeric<T>(type);
    } else if constexpr (std::is_integral_v<T>) {
      type.kind = Kind::Integer,
      type.name =
          std::is_same_v<T, int> ? "int" : (std::is_signed_v<T> ? "int" : "uint") + std::to_string(sizeof(T) * 8);
      Numeric<T>(type);
    } else if constexpr (std::is_floating_point_v<T>) {
      type.kind = Kind::Number, type.name = sizeof(T) == 4 ? "float" : "double", Numeric<T>(type);
    }
  }
};

template <>
struct Describe<std::string> {
  static void Fill(TypeInfo& type) { type.kind = Kind::Text, type.name = "string"; }
};

template <>
struct Describe<std::string_view> {
  static void Fill(TypeInfo& type) { type.kind = Kind::TextView, type.name = "string"; }
};

template <class T, class E>
void FillList(TypeInfo& type, bool (*resize)(void*, int)) {
  static const ListInfo list{&TypeOf<E>, [](const void* at) { return static_cast<int>(As<T>(at).size()); },
                             [](void* at, int index) -> void* { return &As<T>(at)[index]; }, resize};
  type.kind = Kind::List, type.name = "List<" + TypeOf<E>().name + ">", type.list = &list;
}
template <class E>
struct Describe<std::vector<E>> {
  static void Fill(TypeInfo& type) {
    FillList<std::vector<E>, E>(type, [](void* at, int count) {
      if constexpr (std::is_default_constructible_v<E>) As<std::vector<E>>(at).resize(count);
      return std::is_default_constructible_v<E>;
    });
  }
};
/// A vector of bool has no elements to point to, so it can only be passed on; lists of flags are std::vector<uint8_t>.
template <>
struct Describe<std::vector<bool>> {
  static void Fill(TypeInfo& type) { type.name = "flags"; }
};
template <class E, size_t N>
struct Describe<std::array<E, N>> {
  static void Fill(TypeInfo& type) {
    FillList<std::array<E, N>, E>(type, [](void*, int count) { return count == static_cast<int>(N); });
  }
};

template <class K, class V>
struct Describe<Table<K, V>> {
  using T = Table<K, V>;
  static void Fill(TypeInfo& type) {
    static const TableInfo table{&TypeOf<K>,
                                 &TypeOf<V>,
                                 [](const void* at) { return As<T>(at).Count(); },
                                 [](void* at, const void* key) -> void* { return As<T>(at).Find(As<K>(key)); },
                                 [](void* at, const void* key) -> void* {
                                   if constexpr (std::is_default_constructible_v<V>)
                                     return &As<T>(at)[As<K>(key)];
                                   else
                                     return nullptr;
                                 },
                                 [](void* at, const void* key) { return As<T>(at).Remove(As<K>(key)); },
                                 [](void* at, const std::function<void(const void*, void*)>& step) {
                                   for (auto [key, value] : As<T>(at)) step(&key, &value);
                                 }};
    type.kind = Kind::Table, type.table = &table;
    type.name = "Table<" + TypeOf<K>().name + "," + TypeOf<V>().name + ">";
  }
};

template <class H, class T>
void FillHolder(TypeInfo& type, const HolderInfo& holder) {
  type.kind = Kind::Holder, type.name = TypeOf<T>().name, type.holder = &holder;
}
template <class T>
struct Describe<T*> {
  using Plain = std::remove_const_t<T>;
  static void Fill(TypeInfo& type) {
    static const HolderInfo holder{
        &TypeOf<Plain>, Hold::Pointer, [](const void* at) -> void* { return const_cast<Plain*>(As<T*>(at)); }, nullptr,
        [](void* at, void* target, const std::shared_ptr<void>&) { As<T*>(at) = static_cast<T*>(target); }};
    FillHolder<T*, Plain>(type, holder);
  }
};
/// A pointer to a function can only be passed on.
template <class R, class... A>
struct Describe<R (*)(A...)> {
  static void Fill(TypeInfo& type) { type.name = "function"; }
};
template <class T>
struct Describe<Ref<T>> {
  using Plain = std::remove_const_t<T>;
  static void Fill(TypeInfo& type) {
    static const HolderInfo holder{
        &TypeOf<Plain>, Hold::Ref, [](const void* at) -> void* { return const_cast<Plain*>(As<Ref<T>>(at).Get()); },
        nullptr,
        [](void* at, void* target, const std::shared_ptr<void>&) { As<Ref<T>>(at) = Ref<T>(static_cast<T*>(target)); }};
    FillHolder<Ref<T>, Plain>(type, holder);
  }
};
template <class T>
struct Describe<Asset<T>> {
  static void Fill(TypeInfo& type) {
    static const HolderInfo holder{
        &TypeOf<T>, Hold::Counted, [](const void* at) -> void* { return As<Asset<T>>(at).Get(); },
        [](const void* at) -> std::shared_ptr<void> { return As<Asset<T>>(at).Held(); },
        [](void* at, void* target, const std::shared_ptr<void>& counted) {
          As<Asset<T>>(at) = target ? Asset<T>(std::shared_ptr<T>(counted, static_cast<T*>(target))) : Asset<T>();
        }};
    FillHolder<Asset<T>, T>(type, holder);
  }
};
template <class T>
struct Describe<std::shared_ptr<T>> {
  using Plain = std::remove_const_t<T>;
  static void Fill(TypeInfo& type) {
    static const HolderInfo holder{
        &TypeOf<Plain>, Hold::Counted,
        [](const void* at) -> void* { return const_cast<Plain*>(As<std::shared_ptr<T>>(at).get()); },
        [](const void* at) -> std::shared_ptr<void> {
          return std::const_pointer_cast<Plain>(As<std::shared_ptr<T>>(at));
        },
        [](void* at, void* target, const std::shared_ptr<void>& counted) {
          As<std::shared_ptr<T>>(at) = target ? std::shared_ptr<T>(counted, static_cast<T*>(target)) : nullptr;
        }};
    FillHolder<std::shared_ptr<T>, Plain>(type, holder);
  }
};
template <class T>
struct Describe<std::unique_ptr<T>> {
  static void Fill(TypeInfo& type) {
    static const HolderInfo holder{&TypeOf<T>, Hold::Owned,
                                   [](const void* at) -> void* { return As<std::unique_ptr<T>>(at).get(); }, nullptr,
                                   nullptr};
    FillHolder<std::unique_ptr<T>, T>(type, holder);
  }
};

template <class T>
struct Describe<std::optional<T>> {
  static void Fill(TypeInfo& type) {
    static const OptionalInfo optional{&TypeOf<T>,
                                       [](const void* at) -> void* {
                                         auto& value = As<std::optional<T>>(at);
                                         return value ? const_cast<T*>(&*value) : nullptr;
                                       },
                                       [](void* at) -> void* {
                                         auto& value = As<std::optional<T>>(at);
                                         if constexpr (std::is_default_constructible_v<T>)
                                           if (!value) value.emplace();
                                         return value ? &*value : nullptr;
                                       },
                                       [](void* at) { As<std::optional<T>>(at).reset(); }};
    type.kind = Kind::Optional, type.name = TypeOf<T>().name + "?", type.optional = &optional;
  }
};

template <class R, class... A>
struct Describe<Callback<R(A...)>> {
  using T = Callback<R(A...)>;
  template <size_t... I>
  static void Invoke(const T& callback, void* const* arguments, void* result, std::index_sequence<I...>) {
    if constexpr (std::is_void_v<R>)
      callback(static_cast<A>(As<std::remove_cvref_t<A>>(arguments[I]))...);
    else
      new (result) R(callback(static_cast<A>(As<std::remove_cvref_t<A>>(arguments[I]))...));
  }
  static void Fill(TypeInfo& type) {
    static const FunctionInfo function{
        &TypeOf<R>,
        {&TypeOf<std::remove_cvref_t<A>>...},
        [](const void* at) { return static_cast<bool>(As<T>(at)); },
        [](const void* at, void* const* arguments, void* result) {
          Invoke(As<T>(at), arguments, result, std::index_sequence_for<A...>());
        },
        [](const void* at) { return As<T>(at).Target(); },
        [](void* at, std::shared_ptr<CallTarget> target) { As<T>(at) = target ? T(std::move(target)) : T(); }};
    type.kind = Kind::Function, type.name = "Callback", type.function = &function;
  }
};

/// Messages describe themselves.
template <class T>
  requires requires { T::default_instance().GetDescriptor(); }
struct Describe<T> {
  static void Fill(TypeInfo& type) {
    type.name = T::descriptor()->full_name();
    type.message = [](void* at) -> google::protobuf::Message* { return static_cast<T*>(at); };
  }
};

template <class T>
concept Listed = requires { Describe<T>::Listed; } && Describe<T>::Listed;

}  // namespace engine::describe

namespace engine {

template <class T>
const TypeInfo& TypeOf() {
  if constexpr (std::is_void_v<T>) {
    static const TypeInfo& nothing = Types::Get(typeid(void));
    return nothing;
  } else if constexpr (describe::Listed<T>) {
    static const TypeInfo& listed = Types::Get(typeid(T));
    return listed;
  } else {
    static const TypeInfo& described = *[] {
      auto* type = new TypeInfo;  // lives as long as the program
      describe::Life<T>(*type);
      describe::Describe<T>::Fill(*type);
      return type;
    }();
    return described;
  }
}

}  // namespace engine
