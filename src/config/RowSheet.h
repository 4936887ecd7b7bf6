#pragma once
#include "config/BaseCSVSheet.h"

/// A sheet that reads one table.
template <class Row>
class RowSheet : public BaseCSVSheet {
 public:
  void InitDataList() override;
  Task<> InitDataListAsync() override;

  TamberUtils::Rows<Row> DataArray;  // in file order
  int DefaultSheetCapacity = 0;      // how many rows to expect

 protected:
  RowSheet(const char* path, int capacity) : DefaultSheetCapacity(capacity), _path(path) {}

 private:
  const char* _path;
  bool _loaded = false;
};

/// What a sheet finds under a key. A look-up says none for what it does not hold, and leaves a log line when it is
/// asked too early.
template <class Row, class Key, class Found>
class IndexedSheet : public RowSheet<Row> {
 public:
  void InitDictionary() override;

  Table<Key, Found> DataDict;

 protected:
  using RowSheet<Row>::RowSheet;
  virtual Key KeyOf(const Row& row) const = 0;
  Found Find(const Key& key) const;
};

/// One row a key; a later one replaces an earlier one.
template <class Row, class Key = std::string>
using KeyedSheet = IndexedSheet<Row, Key, Shared<const Row>>;
/// All rows of a key, in file order.
template <class Row, class Key = std::string>
using GroupedSheet = IndexedSheet<Row, Key, Shared<std::vector<Shared<const Row>>>>;
