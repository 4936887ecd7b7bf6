#pragma once

/// A table of tables. Reading an unknown first key with [] creates an empty table for it.
template <class T1, class T2, class T3>
class MultiKeyDictionary : public Table<T1, Table<T2, T3>> {
 public:
  bool ContainsKey(const T1& key1, const T2& key2) const {
    const Table<T2, T3>* inner = this->Find(key1);
    return inner && inner->Has(key2);
  }
};
