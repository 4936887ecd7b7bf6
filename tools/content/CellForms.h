#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// What the second row of a sheet asks of the cells below it, in braces: "its price {number}", "{Left or Right}",
/// "{BonusItemInfo,whole|…}". A word is a kind, a sheet whose rows it names, or an enumeration; any other stands for
/// itself. A file lies in the folder that "below FOLDER/" names. "yyyy/MM/dd" and its like are a day or time that
/// exists, and a new one lies ahead, but "from yyyy/MM/dd on" may have begun. What follows the last "…" parts the cell
/// into equal pieces. An empty cell always fits, but "from 1 on" leaves out no number, and a "count" that is left out
/// would be 0, which costs nothing. A row's note may ask the same of the cell before it.
class CellForms {
 public:
  CellForms(const Sources& sources, const std::vector<SheetTable>& tables);
  void Check(const SheetTable& table) const;

 private:
  struct Meaning {
    std::function<bool(const std::string&)> Fits;
    std::string Words;    // what people know it by
    bool IsName = false;  // one of many
  };
  void LearnNames(const Sources& sources);
  void LearnRows(const std::vector<SheetTable>& tables);
  void LearnEnums();
  void LearnFiles(const Sources& sources);
  void LearnLevels(const Sources& sources);
  void CheckColumn(const SheetTable& table, size_t column) const;
  void CheckNoted(const SheetTable& table) const;
  /// Also with an empty one, or in another folder than the form names.
  std::string ProblemOfCell(const std::string& form, const std::string& folder, const std::string& cell) const;
  /// What is wrong with the cell; empty when it fits.
  std::string Problem(const std::string& form, const std::string& cell) const;
  std::string ProblemOfPiece(std::string_view form, std::string_view piece) const;
  std::string ProblemOfWord(std::string_view kind, const std::string& word) const;
  std::string WordsOf(std::string_view form) const;

  Table<std::string, Meaning> _kinds;
};

}  // namespace content
