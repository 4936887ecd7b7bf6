#pragma once
#include "config/BaseCSVSheet.h"

// A new sheet costs its columns, its key and its special questions:
//
//   class SuperItemInfoData : public TamberUtils::CSVData {
//    public:
//     int ItemId = 0;
//     std::string Icon;
//     std::optional<std::vector<int>> Steps;  // a list of numbers may be missing
//   };
//
//   class SuperItemInfoSheet : public KeyedSheet<SuperItemInfoData, &SuperItemInfoData::ItemId> {
//    public:
//     static constexpr const char* CONFIG_PATH = "Config/Item/SuperItemInfo";
//     SuperItemInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}
//     Shared<const SuperItemInfoData> GetSuperItemInfoData(int ItemId) const { return Find(ItemId); }
//   };
//
// A key of several columns is an operation of the row. ConfManager.Sheets.cpp lists the sheets that are read at the
// start.

/// A sheet that reads one table.
template <class Row>
class RowSheet : public BaseCSVSheet {
 public:
  void InitDataList() override {
    if (_loaded) return;
    DataArray = LoadSheet<Row>(_path, DefaultSheetCapacity);
    _loaded = true;
    InitDictionary();
  }
  Task<> InitDataListAsync() override {
    if (_loaded) co_return;
    DataArray = co_await LoadSheetAsync<Row>(_path, DefaultSheetCapacity);
    _loaded = true;
  }

  TamberUtils::Rows<Row> DataArray;  // in file order
  int DefaultSheetCapacity = 0;      // how many rows to expect

 protected:
  RowSheet(const char* path, int capacity) : DefaultSheetCapacity(capacity), _path(path) {}

 private:
  const char* _path;
  bool _loaded = false;
};

/// A sheet with a dictionary over its rows. KeyOf is a field or an operation of the row.
template <class Row, auto KeyOf, class Found>
class IndexedSheet : public RowSheet<Row> {
 public:
  using Key = std::remove_cvref_t<std::invoke_result_t<decltype(KeyOf), const Row&>>;

  void InitDictionary() override {
    if (_indexed) return;
    DataDict.Reserve(static_cast<int>(this->DataArray.size()));
    for (const Shared<const Row>& row : this->DataArray) Put(row, DataDict[std::invoke(KeyOf, *row)]);
    _indexed = true;
  }

  Table<Key, Found> DataDict;

 protected:
  using RowSheet<Row>::RowSheet;
  /// None for what the sheet does not hold.
  template <class Q>
  Found Find(const Q& key) const {
    if (const Found* found = DataDict.Find(key)) return *found;
    if (!_indexed)
      this->LogNotInitialized();
    else if (Application::InEditor())
      this->LogMissing(Format("{0}", key));
    return nullptr;
  }

 private:
  static void Put(const Shared<const Row>& row, Shared<const Row>& place) { place = row; }
  static void Put(const Shared<const Row>& row, Shared<std::vector<Shared<const Row>>>& group) {
    if (!group) group = std::make_shared<std::vector<Shared<const Row>>>();
    group->push_back(row);
  }
  bool _indexed = false;
};

/// One row a key; a later one replaces an earlier one.
template <class Row, auto KeyOf>
class KeyedSheet : public IndexedSheet<Row, KeyOf, Shared<const Row>> {
 protected:
  KeyedSheet(const char* path, int capacity) : KeyedSheet::IndexedSheet(path, capacity) {}
};

/// All rows of a key, in file order.
template <class Row, auto KeyOf>
class GroupedSheet : public IndexedSheet<Row, KeyOf, Shared<std::vector<Shared<const Row>>>> {
 protected:
  GroupedSheet(const char* path, int capacity) : GroupedSheet::IndexedSheet(path, capacity) {}
};
