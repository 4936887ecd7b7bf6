#pragma once
#include <string>

namespace content {

/// Returns a known word that differs by one typing error: a letter added, missing, changed or swapped with the next
/// one. Empty if there is none.
template <class Known>
std::string FindKnownWordLike(const std::string& word, const Known& known) {
  constexpr std::string_view Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
  std::string other = word;
  for (size_t at = 0; at <= word.size(); ++at) {
    for (char letter : Letters) {
      if (known(other.insert(at, 1, letter))) return other;
      other = word;
      if (at < word.size() && (other[at] = letter) != word[at] && known(other)) return other;
      other = word;
    }
    if (at == word.size()) break;
    if (known(other.erase(at, 1))) return other;
    other = word;
    if (at > 0 && (std::swap(other[at - 1], other[at]), other != word) && known(other)) return other;
    other = word;
  }
  return "";
}

}  // namespace content
