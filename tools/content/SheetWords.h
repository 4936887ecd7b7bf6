#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds the cells that name what is nowhere. A column "BonusId" names rows of the sheet that begins with one, or it
/// is told. Of other columns nobody keeps a list: where all others name a row of one sheet, a text, a file or a
/// member of an enumeration, a new one that does not is worth a warning.
class SheetWords {
 public:
  SheetWords(const Sources& sources, const std::vector<SheetTable>& tables);

 private:
  struct Things {
    std::string kind;  // "row of Config/Item/ItemBaseInfo"
    std::string key;   // the column that names them; empty for what stands in no sheet
    std::unordered_set<std::string> names;
    const SheetTable* table = nullptr;
    bool areFiles = false;  // in small letters

    bool Has(const std::string& name) const;
  };
  struct Word {
    std::string text;
    const SheetTable::Record* record;  // the first that has it
  };
  using Words = std::vector<Word>;
  /// The words that stand at one place of a column's cells: "-" has those behind a dash.
  using Places = Table<char, Words>;

  void LearnFiles(const Sources& sources);
  void LearnRows(const std::vector<SheetTable>& tables);
  void LearnEnums();
  void Check(const SheetTable& table, size_t column) const;
  bool CheckReferences(const SheetTable& table, size_t column) const;
  void CheckPlace(const SheetTable& table, size_t column, Words words) const;
  static const Word* OddNumber(const Words& words);
  static std::optional<Words> StrangersTo(const std::vector<const Things*>& things, const Words& words,
                                          size_t evidence);
  static Places PlacesOf(const SheetTable& table, size_t column);

  std::vector<Things> _things;
};

}  // namespace content
