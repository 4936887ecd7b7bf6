#pragma once
#include <algorithm>
#include <cctype>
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

}  // namespace content
