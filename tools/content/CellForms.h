#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Checks the cells of a sheet. The second row of a sheet explains its columns. An explanation can contain the format
/// of the cells in braces, such as "its price {number}". These formats exist:
/// - "{number}", "{text}", "{level}" and others: a kind of value; the .cpp file lists them
/// - "{PlayerType}", the name of an enum: one of its values
/// - "{BonusItemInfo}", the name of a sheet: the key of one of its rows
/// - "{Left or Right}": one of these words
/// - "{BonusItemInfo,whole}": two values with a comma between them
/// - "{whole|…}": a list; its items are separated by the sign before "…"
/// - "{yyyy/MM/dd}": a day, which must be in the future if it is new
/// - "{from yyyy/MM/dd on}": a day that may be in the past
/// - "{from 1 on}": consecutive numbers
///
/// An empty cell is valid, except with "count" and "amount", because the game would read 0. If the explanation contains
/// "below FOLDER/", the cell names a file in that folder. The note of a row can contain a format for the cell before
/// the note.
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
  void CheckFormatsInRowNotes(const SheetTable& table) const;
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
