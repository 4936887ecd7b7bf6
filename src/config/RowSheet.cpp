#include "config/RowSheet.h"

using TamberUtils::CSVReader;

void TableSheet::InitDataList() {
  if (_loaded) return;
  SetRows(CSVReader::ReadFile(_path, DefaultSheetCapacity, _make));
  _loaded = true;
  InitDictionary();
}

Task<> TableSheet::InitDataListAsync() {
  if (_loaded) co_return;
  SetRows(co_await CSVReader::ReadFileAsync(_path, DefaultSheetCapacity, _make));
  _loaded = true;
}
