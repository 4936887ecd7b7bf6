#pragma once
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/core/Table.h"
#include "tools/content/SheetTables.h"

namespace content {

/// Finds words that occur in only one place of all scripts, sheets, sources and other content. All findings are
/// warnings, because a new name can be right:
/// - A name in a script is probably misspelt or unused, so it is always reported.
/// - A text or a row of a sheet may just be unused. So it is only reported if it is one letter away from a known word.
class LoneWords {
 public:
  LoneWords(const Sources& sources, const std::vector<SheetTable>& sheets);

 private:
  struct Place {
    const std::string* file;
    int line;
    bool isText;
    int times = 0;
  };
  void Read(const SourceFile& file);
  void CountWordsInSheet(const SheetTable& sheet);
  void CountUse(std::string_view word, const Place& place);
  void CountWordsInScript(const std::string& file, std::string_view script);
  void AddKnownWords(std::string_view text);
  bool IsKnown(const std::string& word) const;
  std::string FindSimilarWord(const std::string& word, const Place& place) const;

  Table<std::string, Place> _said;
  std::unordered_set<std::string> _known;
};

}  // namespace content
