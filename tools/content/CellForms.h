#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// What the second row of a sheet asks of the cells below it, in braces: "its price {number}", "{Left or Right}",
/// "{BonusItemInfo,whole|…}". A word is a kind, a sheet whose rows it names, or an enumeration; any other stands for
/// itself. A file lies in the folder that "below FOLDER/" names. "yyyy/MM/dd" and its like are a day or time that
/// exists. What follows the last "…" parts the cell into equal pieces. An empty cell always fits, but "from 1 on"
/// leaves out no number.
class CellForms {
 public:
  CellForms(const Sources& sources, const std::vector<SheetTable>& tables);
  void Check(const SheetTable& table) const;

 private:
  using Test = std::function<bool(const std::string&)>;
  void LearnNames(const Sources& sources);
  void LearnRows(const std::vector<SheetTable>& tables);
  void LearnEnums();
  void LearnFiles(const Sources& sources);
  bool Fits(const std::string& form, const std::string& cell) const;
  bool FitsPiece(std::string_view form, std::string_view piece) const;
  bool Is(std::string_view kind, const std::string& word) const;

  Table<std::string, Test> _kinds;
};

}  // namespace content
