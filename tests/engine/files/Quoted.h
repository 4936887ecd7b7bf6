#pragma once
#include <string>

/// Quotes a path or another text, so that a shell reads it as one word.
inline std::string ShellQuoted(std::string word) {
  for (size_t at = 0; (at = word.find('\'', at)) != word.npos; at += 4) word.replace(at, 1, "'\\''");
  return "'" + word + "'";
}
