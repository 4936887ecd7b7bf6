#pragma once
#include "config/CSVReader.h"

/// Base class of the sheets with the game's design data. After it is loaded, a sheet is read-only, so any thread can
/// use it. If its file changes, a new sheet object is created. RowSheet.h shows how to write a sheet with one table.
class BaseCSVSheet {
 public:
  virtual ~BaseCSVSheet() = default;
  /// Builds additional indexes of the rows. Init() and InitDictionary() may run on a worker thread, so they must not
  /// access anything outside the sheet.
  virtual void Init() {}
  virtual void InitDataList() {}
  virtual Task<> InitDataListAsync();
  virtual void InitDictionary() {}

  template <class Row>
  static TamberUtils::Rows<Row> LoadSheet(const std::string& path, int expectedRows) {
    return TamberUtils::CSVReader::ParseCSVFile<Row>(path, expectedRows);
  }
  template <class Row>
  static Task<TamberUtils::Rows<Row>> LoadSheetAsync(const std::string& path, int expectedRows) {
    return TamberUtils::CSVReader::ParseCsvFileAsync<Row>(path, expectedRows);
  }
  /// Loads and indexes `sheet`. Returns null if the indexing fails.
  static Task<Shared<BaseCSVSheet>> LoadCsvSheetV2Async(Shared<BaseCSVSheet> sheet);

 protected:
  void LogNotInitialized() const;
  void LogMissing(const std::string& key) const;
};
