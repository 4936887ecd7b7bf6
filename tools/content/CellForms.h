#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Checks the cells of a sheet. The second row of a sheet explains its columns, and contains the format of their cells
/// in braces: "its price {number}", "{Left or Right}", "{BonusItemInfo,whole|…}". A word of a format is a kind of value
/// such as "number", or an enum, or a sheet, whose keys are then valid. Any other word is a fixed text. A format that
/// ends with "…" is a list; the sign before "…" separates its items. "below FOLDER/" in the explanation: the cell names
/// a file in that folder. "yyyy/MM/dd": a day, which must be in the future if it is new. "from yyyy/MM/dd on": a day
/// that may be in the past. "from 1 on": consecutive numbers. An empty cell is valid, except with "count" and "amount",
/// because the game would read 0. A row's note can also contain a format, which is for the cell before the note.
class CellForms {
 public:
  CellForms(const Sources& sources, const std::vector<SheetTable>& tables);
  void Check(const SheetTable& table) const;

 private:
  struct Meaning {
    std::function<bool(const std::string&)> Fits;
    std::string Words;    // description for error messages, for example "a number"
    bool IsName = false;  // if true, a misspelt word gets a suggestion
  };
  void AddNameKind(const Sources& sources);
  void AddRowKeyKinds(const std::vector<SheetTable>& tables);
  void AddEnumKinds();
  void AddFileKind(const Sources& sources);
  void AddLevelKind(const Sources& sources);
  void CheckColumn(const SheetTable& table, size_t column) const;
  void CheckFormatsInNotes(const SheetTable& table) const;
  /// Returns what is wrong with the cell, or an empty text. Also checks for a missing value and for a file in the wrong
  /// folder.
  std::string ProblemOfCell(const std::string& form, const std::string& folder, const std::string& cell) const;
  /// Returns what is wrong with the cell, or an empty text if it matches the format.
  std::string Problem(const std::string& form, const std::string& cell) const;
  std::string ProblemOfPiece(std::string_view form, std::string_view piece) const;
  std::string ProblemOfWord(std::string_view kind, const std::string& word) const;
  std::string DescribeFormat(std::string_view form) const;

  Table<std::string, Meaning> _kinds;
};

}  // namespace content
