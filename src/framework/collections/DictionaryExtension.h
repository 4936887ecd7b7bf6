#pragma once

class DictionaryExtension {
 public:
  /// Sets the value of all these keys. If isAddKeyValue is false, skips keys that the table doesn't contain.
  template <class K, class V>
  static void SetKeysDefaultValue(Table<K, V>& dict, const std::vector<K>& keys, const V& defaultValue,
                                  bool isAddKeyValue) {
    for (const K& key : keys)
      if (isAddKeyValue || dict.Has(key)) dict.Set(key, defaultValue);
  }
};

class ExtensionUtility {
 public:
  template <class L, class T>
  static bool Contains(const L& array, const T& element) {
    return std::find(array.begin(), array.end(), element) != array.end();
  }
};
