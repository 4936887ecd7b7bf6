#pragma once

/// A table that content stores as two lists of equal length.
template <class K, class V>
class SerializableDictionary : public Table<K, V> {
 public:
  std::vector<K> keys;
  std::vector<V> values;

  virtual ~SerializableDictionary() = default;
  virtual void OnBeforeSerialize() {
    keys = this->Keys();
    values = this->Values();
  }
  virtual void OnAfterDeserialize() {
    this->Clear();
    if (keys.size() != values.size()) {
      throw std::runtime_error(
          "there are " + std::to_string(keys.size()) + " keys and " + std::to_string(values.size()) +
          " values after deserialization. Make sure that both key and value types are serializable.");
    }
    for (size_t at = 0; at < keys.size(); ++at)
      if (!this->Add(keys[at], values[at])) throw std::runtime_error("a key stands twice in a stored table");
  }
};
