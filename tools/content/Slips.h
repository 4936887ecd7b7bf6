#pragma once
#include <string>

namespace content {

/// Whether a word has another one letter away that is known: with a letter more, less, changed or in the place of its
/// neighbour.
template <class Known>
bool IsSlipOf(const std::string& word, const Known& known) {
  constexpr std::string_view Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
  std::string other = word;
  for (size_t at = 0; at <= word.size(); ++at) {
    for (char letter : Letters) {
      if (known(other.insert(at, 1, letter))) return true;
      other = word;
      if (at < word.size() && (other[at] = letter) != word[at] && known(other)) return true;
      other = word;
    }
    if (at == word.size()) break;
    if (known(other.erase(at, 1))) return true;
    other = word;
    if (at > 0 && (std::swap(other[at - 1], other[at]), other != word) && known(other)) return true;
    other = word;
  }
  return false;
}

}  // namespace content
