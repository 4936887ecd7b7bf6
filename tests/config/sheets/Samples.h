#pragma once
#include "config/ConfManager.h"
#include "config/Sheets.h"

/// Small sheets, written without the row that explains the columns.
class SampleSheets : public SheetsTest {
 protected:
  template <class Sheet>
  Shared<const Sheet> Given(std::string_view columns, std::string_view rows) {
    const std::string explanations = "-" + std::string(std::ranges::count(columns, ','), ',');
    Ship(Sheet::CONFIG_PATH, Format("{0}\n{1}\n{2}\n", columns, explanations, rows));
    return ConfManager::Instance()->LoadCSVSheet<Sheet>();
  }

  /// One column of some rows, with blanks between.
  template <class Rows, class Column>
  static std::string Listed(const Rows& rows, Column column) {
    std::vector<std::string> cells;
    for (const auto& row : rows) cells.push_back(Format("{0}", std::invoke(column, *row)));
    return Join(cells, " ");
  }
};
