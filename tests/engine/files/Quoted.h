#pragma once
#include <string>

/// One word for a shell, whatever the folders in it are called.
inline std::string Quoted(std::string word) {
  for (size_t at = 0; (at = word.find('\'', at)) != word.npos; at += 4) word.replace(at, 1, "'\\''");
  return "'" + word + "'";
}
