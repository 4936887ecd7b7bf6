#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A quote that is never closed, or a record with more or fewer cells than the header.
class CsvError : public std::runtime_error {
 public:
  CsvError(int line, const std::string& problem);
  int Line;
  std::string Problem;
};

/// Reads a table one record at a time:
///   for (Csv csv(text); csv.Next();) Use(csv.Cells());
/// Cells stand between commas, or another sign. Quoted ones may hold commas, line breaks and doubled quotes; others
/// lose the blanks around them. Empty lines and those that begin with "#" are passed over. Free on every thread; the
/// text must outlive it.
class Csv {
 public:
  /// Reads the header row.
  explicit Csv(std::string_view text, char separator = ',');
  const std::vector<std::string>& Header() const { return _header; }
  /// False behind the last record.
  bool Next();
  /// The same for a record with any number of cells.
  bool Skip();
  /// Until the next record is read into them: who takes none away pays for no memory.
  const std::vector<std::string>& Cells() const { return _cells; }
  /// Of this record, from 0 behind the header.
  int Index() const { return _index; }
  /// Of the text, from 1, on which this record begins. It is counted at each question.
  int Line() const;

 private:
  bool Read();
  void SkipEmptyLines();
  void ReadPlain(std::string& cell);
  void ReadQuoted(std::string& cell);
  void SkipBlanks();
  char At() const { return _at < _text.size() ? _text[_at] : 0; }
  bool AtLineEnd() const { return At() == '\r' || At() == '\n'; }
  CsvError Error(std::string_view problem) const;

  std::string_view _text;
  const char _separator;
  size_t _at = 0;
  size_t _start = 0;  // of the record
  int _index = -1;
  std::vector<std::string> _header;
  std::vector<std::string> _cells;
};

}  // namespace engine
