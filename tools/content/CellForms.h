#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Checks cells against the form that the second row of their sheet has in braces: "its price {number}", "{Left or
/// Right}", "{BonusItemInfo,whole|…}". Each word of a form is a kind of value, the name of a sheet (then the cell names
/// one of its rows) or an enum. Any other word stands for itself. A form that ends with "…" is a list; the sign before
/// "…" separates its items. If the text says "below FOLDER/", the cell names a file in that folder. "yyyy/MM/dd" and
/// similar forms are a valid day or time. A new day must be in the future, except with "from yyyy/MM/dd on". An empty
/// cell is always valid, except with "count" and "amount", because the game would read 0. With "from 1 on", the cells
/// are consecutive numbers. A row's note may also have a form, for the cell before it.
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
  void LearnNames(const Sources& sources);
  void LearnRows(const std::vector<SheetTable>& tables);
  void LearnEnums();
  void LearnFiles(const Sources& sources);
  void LearnLevels(const Sources& sources);
  void CheckColumn(const SheetTable& table, size_t column) const;
  void CheckNoted(const SheetTable& table) const;
  /// Returns what is wrong with the cell, or an empty text. Also checks for a missing value and for a file in the wrong
  /// folder.
  std::string ProblemOfCell(const std::string& form, const std::string& folder, const std::string& cell) const;
  /// Returns what is wrong with the cell, or an empty text if it matches the form.
  std::string Problem(const std::string& form, const std::string& cell) const;
  std::string ProblemOfPiece(std::string_view form, std::string_view piece) const;
  std::string ProblemOfWord(std::string_view kind, const std::string& word) const;
  std::string WordsOf(std::string_view form) const;

  Table<std::string, Meaning> _kinds;
};

}  // namespace content
