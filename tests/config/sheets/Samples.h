#pragma once
#include "config/ConfManager.h"
#include "config/Sheets.h"

/// Writes small sheets and loads them. The second line of a sheet, which explains the columns, is added automatically.
class SampleSheets : public SheetsTest {
 protected:
  template <class Sheet>
  Shared<const Sheet> LoadSheetWith(std::string_view columns, std::string_view rows) {
    const std::string explanations = "-" + std::string(std::ranges::count(columns, ','), ',');
    WriteToPackage(Sheet::CONFIG_PATH, Format("{0}\n{1}\n{2}\n", columns, explanations, rows));
    return ConfManager::Instance()->LoadCSVSheet<Sheet>();
  }

  /// Returns the values of one column, separated by spaces.
  template <class Rows, class Column>
  static std::string JoinColumn(const Rows& rows, Column column) {
    std::vector<std::string> cells;
    for (const auto& row : rows) cells.push_back(Format("{0}", std::invoke(column, *row)));
    return Join(cells, " ");
  }
};
