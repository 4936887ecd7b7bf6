#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Tracked.h"

namespace engine {

/// How keys are hashed and compared. A Ref is compared by the id of its object, so its entry can be found even after
/// the object was destroyed.
template <class K>
struct KeyTraits {
  static size_t Hash(const K& key) { return std::hash<K>()(key); }
  static bool Same(const K& a, const K& b) { return a == b; }
};
template <class T>
struct KeyTraits<Ref<T>> {
  static size_t Hash(const Ref<T>& key) { return static_cast<size_t>(key.Key()); }
  static bool Same(const Ref<T>& a, const Ref<T>& b) { return a.Key() == b.Key(); }
};
template <>
struct KeyTraits<std::string> {
  static size_t Hash(std::string_view key) { return std::hash<std::string_view>()(key); }
  static bool Same(std::string_view a, std::string_view b) { return a == b; }
};

/// A hash map that keeps the order of insertion, except that a new entry takes the place of the entry that was removed
/// last. Adding or removing entries during a loop over the table throws an exception.
template <class K, class V>
class Table {
  static constexpr uint32_t None = UINT32_MAX;
  struct Entry {
    K key;
    V value;
  };
  struct Slot {
    std::optional<Entry> entry;
    uint32_t next = None;  // the next slot of the same bucket, or the next free slot
  };

 public:
  using Key = K;
  using Value = V;

  Table() = default;
  Table(std::initializer_list<std::pair<K, V>> entries) {
    for (const auto& [key, value] : entries) Set(key, value);
  }

  int Count() const { return _count; }
  bool Empty() const { return _count == 0; }

  /// Returns a pointer to the value of this key, or null if the key doesn't exist. If the keys are texts, `key` can be
  /// a string_view.
  template <class Q>
  V* Find(const Q& key) {
    uint32_t at = FindSlot(key);
    return at == None ? nullptr : &_slots[at].entry->value;
  }
  template <class Q>
  const V* Find(const Q& key) const {
    return const_cast<Table*>(this)->Find(key);
  }
  template <class Q>
  bool Has(const Q& key) const {
    return FindSlot(key) != None;
  }
  /// Returns the value, or `absent` if the key doesn't exist.
  template <class Q>
  V Get(const Q& key, V absent = V{}) const {
    const V* found = Find(key);
    return found ? *found : absent;
  }
  /// Returns the value. Adds a default value if the key doesn't exist.
  V& operator[](const K& key) {
    if (V* found = Find(key)) return *found;
    return InsertNew(key, V{});
  }
  void Set(const K& key, V value) {
    if (V* found = Find(key))
      *found = std::move(value);
    else
      InsertNew(key, std::move(value));
  }
  /// Adds an entry. Returns false and changes nothing if the key already exists.
  bool Add(const K& key, V value) {
    if (Has(key)) return false;
    InsertNew(key, std::move(value));
    return true;
  }
  template <class Q>
  bool Remove(const Q& key) {
    uint32_t at = FindSlot(key);
    if (at == None) return false;
    uint32_t* link = &_buckets[Bucket(_slots[at].entry->key)];
    while (*link != at) link = &_slots[*link].next;
    *link = _slots[at].next;
    _slots[at].next = std::exchange(_firstFree, at);
    --_count;
    ++_changes;
    /// Destroy the entry last, because its destructor may use this table.
    [[maybe_unused]] auto last = std::exchange(_slots[at].entry, std::nullopt);
    return true;
  }
  void Clear() {
    _count = 0;
    ++_changes;
    _firstFree = None;
    _buckets.clear();
    auto last = std::exchange(_slots, {});
  }
  void Reserve(int count) {
    _slots.reserve(count);
    if (count > static_cast<int>(_buckets.size())) Rehash(count);
  }
  std::vector<K> Keys() const {
    std::vector<K> keys;
    keys.reserve(_count);
    for (auto entry : *this) keys.push_back(entry.key);
    return keys;
  }
  std::vector<V> Values() const {
    std::vector<V> values;
    values.reserve(_count);
    for (auto entry : *this) values.push_back(entry.value);
    return values;
  }

  template <class T, class U>
  class Walk {
   public:
    struct Item {
      const K& key;
      U& value;
    };
    Walk(T* table, uint32_t at) : _table(table), _index(at), _changes(table->_changes) { SkipFree(); }
    Item operator*() const {
      auto& entry = *_table->_slots[_index].entry;
      return {entry.key, entry.value};
    }
    Walk& operator++() {
      if (_table->_changes != _changes) throw std::logic_error("a table was changed while it was walked");
      ++_index;
      SkipFree();
      return *this;
    }
    bool operator!=(const Walk& end) const { return _index != end._index; }

   private:
    void SkipFree() {
      while (_index < _table->_slots.size() && !_table->_slots[_index].entry) ++_index;
    }
    T* _table;
    uint32_t _index, _changes;
  };
  /// For loops such as for (auto [key, value] : table). `value` is a reference.
  auto begin() { return Walk<Table, V>(this, 0); }
  auto end() { return Walk<Table, V>(this, static_cast<uint32_t>(_slots.size())); }
  auto begin() const { return Walk<const Table, const V>(this, 0); }
  auto end() const { return Walk<const Table, const V>(this, static_cast<uint32_t>(_slots.size())); }

 private:
  template <class Q>
  size_t Bucket(const Q& key) const {
    return KeyTraits<K>::Hash(key) % _buckets.size();
  }
  /// Returns None if the table doesn't contain the key.
  template <class Q>
  uint32_t FindSlot(const Q& key) const {
    if (_buckets.empty()) return None;
    uint32_t at = _buckets[Bucket(key)];
    while (at != None && !KeyTraits<K>::Same(_slots[at].entry->key, key)) at = _slots[at].next;
    return at;
  }
  V& InsertNew(const K& key, V value) {
    if (_count >= static_cast<int>(_buckets.size())) Rehash(_count * 2 + 7);
    uint32_t at = _firstFree;
    if (at == None) {
      at = static_cast<uint32_t>(_slots.size());
      _slots.emplace_back();
    } else {
      _firstFree = _slots[at].next;
    }
    uint32_t& bucket = _buckets[Bucket(key)];
    _slots[at].entry.emplace(Entry{key, std::move(value)});
    _slots[at].next = std::exchange(bucket, at);
    ++_count;
    ++_changes;
    return _slots[at].entry->value;
  }
  void Rehash(int size) {
    _buckets.assign(size | 1, None);
    for (uint32_t at = 0; at < _slots.size(); ++at) {
      if (!_slots[at].entry) continue;
      uint32_t& bucket = _buckets[Bucket(_slots[at].entry->key)];
      _slots[at].next = std::exchange(bucket, at);
    }
  }

  std::vector<Slot> _slots;
  std::vector<uint32_t> _buckets;
  uint32_t _firstFree = None, _changes = 0;
  int _count = 0;
};

}  // namespace engine
