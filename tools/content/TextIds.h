#pragma once
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/files/text/Json.h"
#include "tools/content/Letters.h"
#include "tools/content/SheetTables.h"

namespace content {

/// Finds the texts that nobody has written, also in just one of the languages, and those that were written twice: a
/// panel would show their ids. And those whose languages ask for different values, that stand in the wrong language, or
/// have signs that nobody would see.
class TextIds {
 public:
  TextIds(const Sources& sources, const std::vector<SheetTable>& tables);

  void CheckSheet(const SheetTable& table) const;
  void CheckTemplate(const std::string& file, const Json& json) const;
  void CheckScript(const std::string& file, std::string_view script) const;

 private:
  void LearnNames(const SourceFile& file);
  bool IsSlip(const std::string& word) const;

  struct Id {
    std::string language;
    const SheetTable::Record* record;
  };
  void Learn(const SheetTable& table, std::string_view language);
  static bool IsOfToday(const Id& own, const Id& english);
  void CheckLanguages() const;
  static void CheckCodes(const std::vector<SheetTable>& tables);
  static void CheckPlaces(const std::string& id, const std::vector<Id>& languages);
  void LearnTranslated(const std::vector<Id>& languages);
  void CheckWriting(const std::vector<Id>& languages) const;
  static bool HadTranslation(const Id& own, const Id& other);
  bool IsName(const std::vector<std::string>& words) const;

  const bool _isGame;
  const std::string _people;
  const Letters _letters;
  Table<std::string, std::vector<Id>> _ids;
  std::unordered_set<std::string> _starts;      // of an id, up to its first "_"
  std::unordered_set<std::string> _others;      // what the program and other content call alike
  std::unordered_set<std::string> _translated;  // words for which another language has its own, so they are no names
};

}  // namespace content
