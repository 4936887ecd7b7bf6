#pragma once
#include <optional>
#include <string>
#include <vector>

namespace content {

struct TextFault {
  int Line;
  std::string Problem;
};
/// Why a text is not what somebody has meant: it was saved as something else, has lost letters or those of an Arabic
/// keyboard, or two people's changes still stand in it.
std::optional<TextFault> FindTextFault(const std::string& text);

/// A sheet as people leave it, by hand or by a spreadsheet. That makes rows as wide as the widest comment, or leaves
/// out empty cells at their end; it quotes comments, fills blank lines with commas, and parts cells as its country
/// does.
class WrittenSheet {
 public:
  /// Throws std::runtime_error with the place of what cannot be read.
  explicit WrittenSheet(const std::string& file);
  /// As this text of it was.
  WrittenSheet(const std::string& file, const std::string& text);

  struct Record {
    int Line = 0;
    std::vector<std::string> Cells;
    std::string Note = {};  // what stood in the column for people
  };
  Record Columns, Explanations;
  std::vector<Record> Rows;
  static constexpr const char* ForPeople = "Note";  // a column that is left out
  int NoteColumn = -1;                              // where it stood

 private:
  void Add(int line, std::vector<std::string> cells);
  void LeaveOutNotes();
};

/// Whether a spreadsheet would make another text of it: 200120 of "200,120", 1 of "+1", a day of "1-2". People write an
/// apostrophe before such a cell, or two: of those that are typed, spreadsheets take none or one.
bool NeedsApostrophe(const std::string& cell);
/// Of "#NAME?" and its like, which a spreadsheet leaves of a formula that it cannot reckon; empty for any other cell.
std::string ProblemOfFormula(const std::string& cell);
/// What the game reads of a cell.
std::string MeantBy(const std::string& cell);

/// A line of a sheet.
std::string Row(const std::vector<std::string>& cells);
/// A sheet as the game reads it, with the rows of its sequels. However people have saved them, it is the same.
std::string GameSheet(const std::string& file, const std::vector<std::string>& sequels);

}  // namespace content
