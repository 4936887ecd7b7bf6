#pragma once
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/files/text/Json.h"
#include "tools/content/Letters.h"
#include "tools/content/SheetTables.h"

namespace content {

/// Finds ids that have no text or several texts. Also finds translations whose placeholders differ, that are in the
/// wrong language, or that have characters which the fonts lack.
class TextIds {
 public:
  TextIds(const Sources& sources, const std::vector<SheetTable>& tables);

  void CheckSheet(const SheetTable& table) const;
  void CheckTemplate(const std::string& file, const Json& json) const;
  void CheckScript(const std::string& file, std::string_view script) const;

 private:
  void CollectNamesThatAreNotTextIds(const SourceFile& file);
  bool IsMisspeltId(const std::string& word) const;

  struct Id {
    std::string language;
    const SheetTable::Record* record;
  };
  void AddTexts(const SheetTable& table, std::string_view language);
  static bool IsUpToDate(const Id& own, const Id& english);
  void CheckLanguages() const;
  static void CheckLanguageCodes(const std::vector<SheetTable>& tables);
  static void CheckPlaceholders(const std::string& id, const std::vector<Id>& translations);
  void LearnTranslatedWords(const std::vector<Id>& translations);
  void CheckTextLanguage(const std::vector<Id>& translations) const;
  static bool HadTranslation(const Id& own, const Id& other);
  bool IsName(const std::vector<std::string>& words) const;

  const bool _isGame;
  const std::string _people;
  const Letters _letters;
  Table<std::string, std::vector<Id>> _ids;
  std::unordered_set<std::string> _starts;  // first parts of all ids, up to the first "_"
  std::unordered_set<std::string> _others;  // names in the program and in other content, which may look like text ids
  std::unordered_set<std::string> _translated;  // words that some translation replaces, so they are not names
};

}  // namespace content
