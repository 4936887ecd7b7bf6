#pragma once
#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// Keeps a Lua value alive. Can be destroyed on any thread: the main thread then releases the Lua value in
/// Scripts::ReleaseValuesUnusedByCpp().
class ScriptReference {
 public:
  ScriptReference(int place, const void* identity) : _registryIndex(place), _identity(identity) {}
  ScriptReference(const ScriptReference&) = delete;
  ~ScriptReference();
  int RegistryIndex() const { return _registryIndex; }
  /// Two ScriptReferences to the same Lua value have the same identity.
  const void* Identity() const { return _identity; }

 private:
  int _registryIndex;
  const void* _identity;
};

/// Parameter type for the key of a Lua table: a text or an integer. Refers to the caller's text, so don't store it.
class ScriptKey {
 public:
  template <class K>
  ScriptKey(const K& key) {
    if constexpr (std::is_integral_v<K> || std::is_enum_v<K>) {
      _number = static_cast<int64_t>(key);
    } else {
      _text = key;
      _isText = true;
    }
  }
  bool IsText() const { return _isText; }
  std::string_view Text() const { return _text; }
  int64_t Number() const { return _number; }

 private:
  std::string_view _text;
  int64_t _number = 0;
  bool _isText = false;
};

/// Parameter type for a C++ value that is passed to a script. Refers to the caller's value, so don't store it.
class ScriptValue {
 public:
  template <class T>
  ScriptValue(const T& value) {
    if constexpr (std::is_null_pointer_v<T>) {
      _type = &TypeOf<void>();
    } else if constexpr (!std::is_same_v<T, std::string> && std::is_convertible_v<const T&, std::string_view>) {
      _text = value;
      _type = &TypeOf<std::string_view>();
      _data = &_text;
    } else {
      _type = &TypeOf<T>();
      _data = &value;
    }
  }
  ScriptValue(const ScriptValue&) = delete;
  const TypeInfo& Type() const { return *_type; }
  const void* At() const { return _data; }

 private:
  std::string_view _text;
  const TypeInfo* _type;
  const void* _data = nullptr;
};

/// A reference to a Lua table. Copies refer to the same table.
class ScriptTable {
 public:
  ScriptTable() = default;
  explicit ScriptTable(std::shared_ptr<const ScriptReference> held) : _reference(std::move(held)) {}
  /// Creates a table. If `fallsBackToGlobals` is true, names that the table doesn't contain are looked up in the
  /// globals.
  static ScriptTable New(bool fallsBackToGlobals = false);

  template <class K, class T>
  void Set(const K& key, const T& value) {
    Put(key, value);
  }
  /// Returns T{} if the key doesn't exist, or if the value has another type.
  template <class T, class K>
  T Get(const K& key) const {
    T value{};
    ReadInto(key, TypeOf<T>(), &value);
    return value;
  }
  /// True if the table itself contains the key. Ignores the metatable.
  template <class K>
  bool Has(const K& key) const {
    return Contains(key);
  }
  template <class T>
  T GetPath(std::string_view dotted) const {
    T value{};
    ReadPath(dotted, TypeOf<T>(), &value);
    return value;
  }
  /// Assigns the value at a dotted path, such as "a.b.c". Throws ScriptError if a table on the path doesn't exist.
  template <class T>
  void SetPath(std::string_view dotted, const T& value) {
    PutPath(dotted, value);
  }

  /// Releases only this reference. The table still exists if a script uses it.
  void Release() { _reference = nullptr; }
  explicit operator bool() const { return _reference != nullptr; }
  friend bool operator==(const ScriptTable& a, const ScriptTable& b) {
    return a._reference == b._reference ||
           (a._reference && b._reference && a._reference->Identity() == b._reference->Identity());
  }
  const std::shared_ptr<const ScriptReference>& Held() const { return _reference; }

 private:
  void Put(const ScriptKey& key, const ScriptValue& value);
  void ReadInto(const ScriptKey& key, const TypeInfo& type, void* value) const;
  bool Contains(const ScriptKey& key) const;
  void PutPath(std::string_view dotted, const ScriptValue& value);
  void ReadPath(std::string_view dotted, const TypeInfo& type, void* value) const;

  std::shared_ptr<const ScriptReference> _reference;
};

template <>
struct describe::Describe<ScriptTable> {
  static void Fill(TypeInfo& type) { type.name = "ScriptTable"; }
};

}  // namespace engine
