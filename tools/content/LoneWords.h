#pragma once
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/core/Table.h"
#include "tools/content/SheetTables.h"

namespace content {

/// Finds the words that nobody else says: neither a script, nor a sheet, nor the program, nor other content. Such a
/// name in a script is misspelt, or of no use. A new text or a new row may stand alone, unless one letter parts it from
/// what others say. All of them are warnings, for a right new name may be as lonely.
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
  void ReadSheet(const SheetTable& sheet);
  void Say(std::string_view word, const Place& place);
  void ReadScript(const std::string& file, std::string_view script);
  void Learn(std::string_view text);
  bool IsKnown(const std::string& word) const;
  std::string OtherFor(const std::string& word, const Place& place) const;

  Table<std::string, Place> _said;
  std::unordered_set<std::string> _known;
};

}  // namespace content
