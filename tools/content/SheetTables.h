#pragma once
#include <string>
#include <vector>

#include "engine/core/types/TypeInfo.h"
#include "tools/content/Sources.h"

namespace content {

/// A sheet as it was written, in one file or in several.
struct SheetTable {
  struct Record {
    const std::string* file;
    int line;
    std::vector<std::string> cells, written;       // as they are meant, and as they stand in the file
    std::string note;                              // for people, and for CellForms
    std::string sources = {};                      // of a text that a tool has made: the folder that it comes from
    mutable std::vector<std::string> faulty = {};  // the columns of cells that were told
    /// Logs what is wrong here, which stops the build. What follows from a faulty cell is not told.
    void Fail(const std::string& problem) const;
    void Fail(const std::string& column, const std::string& problem) const;
    /// Where people write it. From a text that a tool has made, its words lead there.
    std::string Place() const;
  };
  /// Of the words of one language.
  bool IsOfTexts() const;

  std::string resource;
  std::vector<std::string> columns;
  std::vector<std::string> explanations;  // the second row, which is for people and for CellForms
  std::string explainedAt;                // its place
  std::vector<Record> records;            // without those for people
  int noteColumn = -1;                    // where the notes stood

  const TypeInfo* sheet = nullptr;  // the class that reads it, and that of its rows; none when no sheet does
  const TypeInfo* row = nullptr;
};

/// Finds what the game would read wrongly in its sheets, without a word: a column that is missing or no field, a cell
/// of another kind than its field, a row whose key comes again.
class SheetTables {
 public:
  /// Throws when one cannot be read: all that others say of it would be told as missing.
  explicit SheetTables(const Sources& sources);
  /// What the next spreadsheet would make something else of. Behind all other checks, for it may be that already.
  void CheckForSpreadsheets() const;
  std::vector<SheetTable> Tables;

 private:
  void Add(const SourceFile& file);
  void ReadFile(const std::string& file, SheetTable& table);

  const std::string _people;  // what lies here, spreadsheets open
  const bool _isGame;         // parts of one may have sheets with fewer columns
  bool _isReadable = true;
};

/// The rows that this class reads, each with its place.
template <class Row, class Step>
void EachRow(const SheetTable& sheet, Step step) {
  if (sheet.row != &TypeOf<Row>()) return;
  for (const SheetTable::Record& record : sheet.records) {
    Row row;
    row.ParseData(1, static_cast<int>(sheet.columns.size()), sheet.columns, record.cells);
    step(row, record);
  }
}
template <class Row, class Step>
void EachRow(const std::vector<SheetTable>& sheets, Step step) {
  for (const SheetTable& sheet : sheets) EachRow<Row>(sheet, step);
}

}  // namespace content
