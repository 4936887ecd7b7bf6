#pragma once
#include <algorithm>
#include <cctype>
#include <cstdio>
#include <string>
#include <string_view>

namespace content {

inline bool IsWordPart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// Calls `step` for each word and its position. Numbers, and words that begin with a digit, are skipped.
template <class Step>
void EachWord(std::string_view text, Step step) {
  for (size_t at = 0; at < text.size(); ++at) {
    if (!IsWordPart(text[at])) continue;
    const size_t start = at;
    while (at < text.size() && IsWordPart(text[at])) ++at;
    if (!std::isdigit(static_cast<unsigned char>(text[start]))) step(text.substr(start, at - start), start);
  }
}

/// Returns the line of this position, from 1. Returns 1 if the position is npos.
inline int LineOf(std::string_view text, size_t at) {
  return 1 + static_cast<int>(std::ranges::count(text.substr(0, at == text.npos ? 0 : at), '\n'));
}

/// Returns "FILE:4:62: problem" for Json's "line 4, column 62: problem", and "FILE:4: problem" for a script's ":4:
/// problem". Editors can jump to such places.
inline std::string WithFilePosition(const std::string& file, const std::string& error) {
  int line = 0, column = 0, end = 0;
  sscanf(error.c_str(), "line %d, column %d: %n", &line, &column, &end);
  if (end > 0) return file + ":" + std::to_string(line) + ":" + std::to_string(column) + ": " + error.substr(end);
  return file + (error.starts_with(':') ? "" : ": ") + error;
}

}  // namespace content
