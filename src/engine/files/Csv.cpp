#include "engine/files/Csv.h"

#include "engine/files/Text.h"

namespace engine {

Csv::Csv(std::string_view text) : _text(text) {
  constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
  if (_text.starts_with(ByteOrderMark)) _at = ByteOrderMark.size();
  if (Read()) _header = _cells;
}

bool Csv::Next() {
  if (!Read()) return false;
  ++_index;
  if (_cells.size() == _header.size()) return true;
  throw Error(Format("{0} cells under {1} names", _cells.size(), _header.size()));
}

bool Csv::Read() {
  _cells.clear();
  while (At() == '#' || AtLineEnd()) {
    _at = End("\r\n");
    _at += AtLineEnd();
  }
  if (_at == _text.size()) return false;
  _start = _at;
  for (;; ++_at) {
    SkipBlanks();
    _cells.push_back(At() == '"' ? QuotedCell() : PlainCell());
    if (At() != ',') return true;
  }
}

std::string Csv::PlainCell() {
  size_t start = std::exchange(_at, End(",\r\n"));
  return std::string(Trim(_text.substr(start, _at - start)));
}

std::string Csv::QuotedCell() {
  std::string cell;
  for (;;) {
    size_t start = _at + 1;
    _at = _text.find('"', start);
    if (_at == _text.npos) throw Error("a quote is never closed");
    cell += _text.substr(start, _at++ - start);
    if (At() != '"') break;
    cell += '"';  // two of them stand for one
  }
  SkipBlanks();
  if (_at < _text.size() && At() != ',' && !AtLineEnd()) throw Error("a cell goes on behind its closing quote");
  return cell;
}

void Csv::SkipBlanks() {
  while (At() == ' ' || At() == '\t') ++_at;
}
size_t Csv::End(std::string_view marks) const { return std::min(_text.find_first_of(marks, _at), _text.size()); }

CsvError Csv::Error(std::string_view problem) const {
  auto line = 1 + std::count(_text.begin(), _text.begin() + static_cast<std::ptrdiff_t>(_start), '\n');
  return CsvError(Format("the record at line {0}: {1}", line, problem));
}

}  // namespace engine
