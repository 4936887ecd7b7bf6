#pragma once
#include <algorithm>
#include <cctype>
#include <string_view>

namespace content {

inline bool IsWordPart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// Each word with its place in the text; none begins with a digit.
template <class Step>
void EachWord(std::string_view text, Step step) {
  for (size_t at = 0; at < text.size(); ++at) {
    if (!IsWordPart(text[at])) continue;
    const size_t start = at;
    while (at < text.size() && IsWordPart(text[at])) ++at;
    if (!std::isdigit(static_cast<unsigned char>(text[start]))) step(text.substr(start, at - start), start);
  }
}

/// Of this place, from 1; the first line when there is no such place.
inline int LineOf(std::string_view text, size_t at) {
  return 1 + static_cast<int>(std::ranges::count(text.substr(0, at == text.npos ? 0 : at), '\n'));
}

}  // namespace content
