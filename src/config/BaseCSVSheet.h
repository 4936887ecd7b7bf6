#pragma once
#include "config/CSVReader.h"

/// Base of every sheet of the game's design data. It is read once, indexed once, and from then on only looked at, from
/// any thread: a changed file makes a new sheet. One that reads a single table is written as RowSheet.h tells.
class BaseCSVSheet {
 public:
  virtual ~BaseCSVSheet() = default;
  /// Further look-ups over the rows. It may run on a worker, as InitDictionary may: both touch the sheet alone.
  virtual void Init() {}
  virtual void InitDataList() {}
  virtual Task<> InitDataListAsync();
  virtual void InitDictionary() {}

  template <class Row>
  static TamberUtils::Rows<Row> LoadSheet(const std::string& path, int count) {
    return TamberUtils::CSVReader::ParseCSVFile<Row>(path, count);
  }
  template <class Row>
  static Task<TamberUtils::Rows<Row>> LoadSheetAsync(const std::string& path, int count) {
    return TamberUtils::CSVReader::ParseCsvFileAsync<Row>(path, count);
  }
  /// Reads and indexes a new sheet. None when it could not be indexed.
  static Task<Shared<BaseCSVSheet>> LoadCsvSheetV2Async(Shared<BaseCSVSheet> sheet);

 protected:
  void LogNotInitialized() const;
  void LogMissing(const std::string& key) const;
};
