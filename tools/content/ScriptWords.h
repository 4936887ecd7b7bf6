#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "tools/content/Sources.h"

namespace content {

/// Finds the words of scripts that nobody else says: neither another place in a script, nor the program, nor the
/// content. Such a name is misspelt, or of no use.
class ScriptWords {
 public:
  explicit ScriptWords(const Sources& sources);

 private:
  struct Place {
    const std::string* file;
    int line;
    bool isText;
    int times = 0;
  };
  void Read(const SourceFile& file);
  void ReadScript(const std::string& file, std::string_view script);
  void LearnSources();
  void Learn(std::string_view text);
  bool IsKnown(const std::string& word) const;

  std::unordered_map<std::string, Place> _said;
  std::unordered_set<std::string> _known;
};

}  // namespace content
