#pragma once
#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// Keeps something of the script machine alive. May end on any thread; the machine forgets it at its next housekeeping.
class ScriptHold {
 public:
  ScriptHold(int place, const void* identity) : _place(place), _identity(identity) {}
  ScriptHold(const ScriptHold&) = delete;
  ~ScriptHold();
  int Place() const { return _place; }
  /// Equal for two holds on the same thing.
  const void* Identity() const { return _identity; }

 private:
  int _place;
  const void* _identity;
};

/// The key of a script table: text or an integer, as long as the call lasts.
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

/// A value on its way into a script, as long as the call lasts.
class ScriptValue {
 public:
  template <class T>
  ScriptValue(const T& value) {
    if constexpr (std::is_null_pointer_v<T>) {
      _type = &TypeOf<void>();
    } else if constexpr (!std::is_same_v<T, std::string> && std::is_convertible_v<const T&, std::string_view>) {
      _text = value;
      _type = &TypeOf<std::string_view>();
      _at = &_text;
    } else {
      _type = &TypeOf<T>();
      _at = &value;
    }
  }
  ScriptValue(const ScriptValue&) = delete;
  const TypeInfo& Type() const { return *_type; }
  const void* At() const { return _at; }

 private:
  std::string_view _text;
  const TypeInfo* _type;
  const void* _at = nullptr;
};

/// A table of the scripts. Copies are the same table.
class ScriptTable {
 public:
  ScriptTable() = default;
  explicit ScriptTable(std::shared_ptr<const ScriptHold> held) : _held(std::move(held)) {}
  /// With the globals behind it, names that it lacks are looked up there.
  static ScriptTable New(bool globalsBehind = false);

  template <class K, class T>
  void Set(const K& key, const T& value) {
    Put(key, value);
  }
  /// What is absent or of another kind gives T{}.
  template <class T, class K>
  T Get(const K& key) const {
    T value{};
    Take(key, TypeOf<T>(), &value);
    return value;
  }
  /// Whether the table itself has the key, not what stands behind it.
  template <class K>
  bool Has(const K& key) const {
    return Contains(key);
  }
  template <class T>
  T GetPath(std::string_view dotted) const {
    T value{};
    TakePath(dotted, TypeOf<T>(), &value);
    return value;
  }
  /// Every table on the way must be there.
  template <class T>
  void SetPath(std::string_view dotted, const T& value) {
    PutPath(dotted, value);
  }

  /// Ends this hold only: scripts that kept the table keep it.
  void Release() { _held = nullptr; }
  explicit operator bool() const { return _held != nullptr; }
  friend bool operator==(const ScriptTable& a, const ScriptTable& b) {
    return a._held == b._held || (a._held && b._held && a._held->Identity() == b._held->Identity());
  }
  const std::shared_ptr<const ScriptHold>& Held() const { return _held; }

 private:
  void Put(const ScriptKey& key, const ScriptValue& value);
  void Take(const ScriptKey& key, const TypeInfo& type, void* value) const;
  bool Contains(const ScriptKey& key) const;
  void PutPath(std::string_view dotted, const ScriptValue& value);
  void TakePath(std::string_view dotted, const TypeInfo& type, void* value) const;

  std::shared_ptr<const ScriptHold> _held;
};

template <>
struct describe::Describe<ScriptTable> {
  static void Fill(TypeInfo& type) { type.name = "ScriptTable"; }
};

}  // namespace engine
