#include "tools/content/LoneWords.h"

#include "engine/files/Files.h"
#include "engine/files/text/Text.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Slips.h"
#include "tools/content/Words.h"

namespace content {
namespace {

constexpr size_t TellingLetters = 5;  // shorter words are similar to others by chance

/// Returns the stem that similar names share: the word in lower case, without digits, a single capital at the end and
/// the plural "s".
std::string StemOf(std::string word) {
  const auto isCapital = [](unsigned char c) { return std::isupper(c) != 0; };
  // Removes a single capital at the end: "PointX" counts as "Point".
  if (word.size() > 1 && isCapital(word.back()) && !isCapital(word[word.size() - 2])) word.pop_back();
  std::erase_if(word, [](unsigned char c) { return std::isdigit(c) != 0; });
  if (word.ends_with('s')) word.pop_back();
  return ToLower(word);
}

/// True for compound words such as "LifeMax" and "Tea_Hot". If such a word is similar to another one, it is probably
/// misspelt. Other words, and prefixes such as "Tea_", can be similar by chance.
bool IsCompound(std::string_view word) {
  const auto parts = [](unsigned char c) { return c == '_' || std::isupper(c) != 0; };
  return !word.ends_with('_') && std::ranges::any_of(word.substr(1), parts);
}

}  // namespace

LoneWords::LoneWords(const Sources& sources, const std::vector<SheetTable>& sheets) : _known(NamesOfProgram()) {
  AddKnownWords(
      "and break do else elseif end false for function goto if in local nil not or repeat return then true until "
      "while");
  _known.insert(WordsInStringLiterals().begin(), WordsInStringLiterals().end());
  sources.EachFile([&](const SourceFile& file) { Read(file); });
  std::ranges::for_each(sheets, [&](const SheetTable& sheet) { CountWordsInSheet(sheet); });
  for (const auto& [word, place] : _said) {
    if (place.times > 1 || IsKnown(word)) continue;
    const std::string other = FindSimilarWord(word, place);
    if (!other.empty())
      Log::Warning("{}:{}: \"{}\" appears only here. Did you mean \"{}\"?", *place.file, place.line, word, other);
    else if (!place.isText)
      Log::Warning("{}:{}: \"{}\" appears only here. Is it misspelt or unused?", *place.file, place.line, word);
  }
}

/// Returns a similar word that is used elsewhere and differs by one letter.
std::string LoneWords::FindSimilarWord(const std::string& word, const Place& place) const {
  const std::string core = StemOf(word);
  const bool isTelling = IsCompound(word) && core.size() >= TellingLetters;
  if (!isTelling && (word.ends_with('_') || !place.file->ends_with(".lua"))) return "";
  return FindKnownWordLike(word, [&](const std::string& other) {
    const Place* said = _said.Find(other);
    if (StemOf(other) == core) return false;
    return isTelling ? said || _known.contains(other) : said && said->file->ends_with(".lua") && said->isText;
  });
}

void LoneWords::Read(const SourceFile& file) {
  constexpr std::string_view Written[] = {".prefab", ".scene", ".json", ".asset", ".controller"};
  AddKnownWords(file.Path);
  const std::string ending = std::filesystem::path(file.From).extension();
  if (ending == ".lua")
    CountWordsInScript(file.From, Files::ReadText(file.From).value());
  else if (std::ranges::count(Written, ending))
    AddKnownWords(Files::ReadText(file.From).value());
}

/// Collects the words of a sheet. Cells with blanks are text for people: their words are not checked, and count as
/// known.
void LoneWords::CountWordsInSheet(const SheetTable& sheet) {
  for (const SheetTable::Record& record : sheet.records)
    for (const std::string& cell : record.cells) {
      const bool isProse = cell.find(' ') != cell.npos || (sheet.IsOfTexts() && &cell != &record.cells.front());
      if (isProse)
        AddKnownWords(cell);
      else
        EachWord(cell, [&](std::string_view word, size_t) { CountUse(word, {record.file, record.line, true}); });
    }
}

void LoneWords::CountUse(std::string_view word, const Place& place) {
  const std::string name(word);
  _said.Add(name, place);
  ++_said.Find(name)->times;
}

void LoneWords::AddKnownWords(std::string_view text) {
  EachWord(text, [&](std::string_view word, size_t) { _known.emplace(word); });
}

/// Collects the words of a script. Skips strings that the script joins with other strings, because these are only parts
/// of a name.
void LoneWords::CountWordsInScript(const std::string& file, std::string_view script) {
  int line = 0;
  for (size_t start = 0; start < script.size(); start = script.find('\n', start) + 1) {
    std::string_view code = script.substr(start, script.find('\n', start) - start);
    code = code.substr(0, code.find("--"));
    ++line;
    EachWord(code, [&](std::string_view word, size_t at) {
      const bool isText = std::ranges::count(code.substr(0, at), '"') % 2 == 1;
      const std::string_view before = code.substr(0, at), behind = code.substr(at + word.size());
      const bool isPart = before.ends_with(".. \"") || behind.starts_with("\" ..") || before.ends_with('#');
      if (isText && isPart) return;  // part of a name, or of a colour such as "#FF0000"
      CountUse(word, {&file, line, isText});
    });
    if (script.find('\n', start) == script.npos) break;
  }
}

/// True if the word is known, or if its parts are: "Button_Play" is the button of the object "Play".
bool LoneWords::IsKnown(const std::string& word) const {
  const size_t kind = word.find('_');
  return _known.contains(word) ||
         (kind != word.npos && _known.contains(word.substr(kind + 1)) &&
          (_known.contains(word.substr(0, kind)) || _known.contains(word.substr(0, kind + 1))));
}

}  // namespace content
