#include "tools/content/SheetWords.h"

#include "engine/files/Files.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"

namespace content {
namespace {

constexpr std::string_view Digits = "0123456789";
constexpr size_t TellingDigits = 3;  // a shorter number says by chance what a row is called
constexpr size_t ManyKeys = 10;      // fewer may be called like members of an enumeration by chance

bool IsNumber(std::string_view word) { return word.find_first_not_of(Digits) == word.npos; }
bool IsShort(std::string_view word) { return IsNumber(word) && word.size() < TellingDigits; }
bool IsWordPart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '/' || c < 0; }

/// "BonusId" and "Bonus" speak of the same.
bool SoundAlike(const std::string& one, const std::string& other) {
  return !one.empty() && !other.empty() && (one.starts_with(other) || other.starts_with(one));
}

}  // namespace

bool SheetWords::Things::Has(const std::string& name) const { return names.contains(areFiles ? ToLower(name) : name); }

SheetWords::SheetWords(const Sources& sources, const std::vector<SheetTable>& tables) {
  LearnRows(tables);
  LearnEnums();
  LearnFiles(sources);
  for (const SheetTable& table : tables)
    for (size_t column = 0; column < table.columns.size(); ++column) Check(table, column);
}

/// All texts are of one kind, wherever they stand.
void SheetWords::LearnRows(const std::vector<SheetTable>& tables) {
  Things texts{"text", "", {}};
  for (const SheetTable& table : tables) {
    if (table.columns.empty()) continue;
    const bool isText = table.columns.front() == "TextId";
    Things rows{"row of " + table.resource, table.columns.front(), {}, &table};
    for (const SheetTable::Record& record : table.records) (isText ? texts : rows).names.insert(record.cells.front());
    if (!isText) _things.push_back(std::move(rows));
  }
  _things.insert(_things.begin(), std::move(texts));
}

void SheetWords::LearnEnums() {
  for (const TypeInfo* type : Types::All()) {
    if (type->kind != Kind::Enum) continue;
    Things members{"member of " + type->name, "", {}};
    for (const Enumerator& one : type->enumerators) members.names.emplace(one.name);
    _things.push_back(std::move(members));
  }
}

/// Cells often leave out the folders that all files of their kind lie in, and name a sprite without its atlas.
void SheetWords::LearnFiles(const Sources& sources) {
  Things files{"file", "", {}, nullptr, true};
  const auto learn = [&](const SourceFile& file) {
    const std::string path = ToLower(file.Resource());
    for (size_t at = 0; at != path.npos; at = path.find('/', at + 1)) files.names.insert(path.substr(at + (at > 0)));
    if (!file.From.ends_with(".json") || file.Change == Form::Enciphered) return;
    const Json atlas = Json::Parse(Files::ReadText(file.From).value());
    if (atlas.Is(Kind::Table) && atlas.Has("sprites"))
      for (const Json& sprite : atlas["sprites"].AsList()) files.names.insert(ToLower(sprite["name"].AsText()));
  };
  std::ranges::for_each(sources.BuiltIn.Files, learn);
  for (const auto* bundles : {&sources.PackBundles, &sources.PatchBundles})
    for (const SourceGroup& bundle : *bundles) {
      files.names.insert(ToLower(bundle.Name));
      std::ranges::for_each(bundle.Files, learn);
    }
  std::ranges::for_each(sources.PackFiles, learn);
  _things.push_back(std::move(files));
}

SheetWords::Places SheetWords::PlacesOf(const SheetTable& table, size_t column) {
  Places places;
  for (const SheetTable::Record& record : table.records) {
    const std::string& cell = record.cells[column];
    if (cell.find(' ') != cell.npos) return {};  // written for people
    for (size_t at = 0; at < cell.size();) {
      const size_t end = std::find_if_not(cell.begin() + at, cell.end(), IsWordPart) - cell.begin();
      const char place = at == 0 || cell[at - 1] == '|' ? 0 : cell[at - 1];
      if (end > at) {
        const std::string word = cell.substr(at, end - at);
        if (!std::ranges::count(places[place], word, &Word::text)) places[place].push_back({word, &record});
      }
      at = end + 1;
    }
  }
  return places;
}

/// False when the column is none of references, or holds more than them.
bool SheetWords::CheckReferences(const SheetTable& table, size_t column) const {
  const std::string& name = table.columns[column];
  std::vector<const Things*> targets;
  for (const Things& things : _things)
    if (things.key == name) targets.push_back(&things);
  const auto isPlain = [&](const SheetTable::Record& record) {
    return std::ranges::all_of(record.cells[column], IsWordPart);
  };
  if (column == 0 || targets.empty() || !name.ends_with("Id") || !std::ranges::all_of(table.records, isPlain))
    return false;
  for (const SheetTable::Record& record : table.records) {
    const std::string& cell = record.cells[column];
    const auto hasIt = [&](const Things* things) { return things->Has(cell); };
    if (!cell.empty() && cell != "0" && std::ranges::none_of(targets, hasIt))
      record.Doubt(Format("no sheet has a row whose {0} is {1}", name, cell));
  }
  return true;
}

void SheetWords::Check(const SheetTable& table, size_t column) const {
  if (CheckReferences(table, column)) return;
  for (const auto& [place, words] : PlacesOf(table, column)) CheckPlace(table, column, words);
}

/// Of the words those that the things do not know; none when the column does not seem to speak of these things.
std::optional<SheetWords::Words> SheetWords::StrangersTo(const std::vector<const Things*>& things, const Words& words,
                                                         size_t evidence) {
  Words strangers;
  const auto isKnown = [&](const Word& word) {
    return std::ranges::any_of(things, [&](const Things* some) { return some->Has(word.text); });
  };
  std::ranges::copy_if(words, std::back_inserter(strangers), std::not_fn(isKnown));
  const size_t known = words.size() - strangers.size();
  if (known < evidence || strangers.size() > std::max<size_t>(1, known / 10)) return std::nullopt;
  return strangers;
}

/// "1O" among numbers; a name among them, such as "LevelMax", is meant so.
const SheetWords::Word* SheetWords::OddNumber(const Words& words) {
  const auto isNumber = [](const Word& word) { return IsNumber(word.text); };
  const auto odd = std::ranges::find_if_not(words, isNumber);
  const bool isAlone = words.size() > 2 && std::ranges::count_if(words, isNumber) + 1 == std::ssize(words);
  return isAlone && odd->text.find_first_of(Digits) != std::string::npos ? &*odd : nullptr;
}

void SheetWords::CheckPlace(const SheetTable& table, size_t column, Words words) const {
  const std::string& name = table.columns[column];
  const auto tell = [&](const Words& strangers, const Things& things) {
    for (const Word& word : strangers)
      word.record->Doubt(Format("{0} is no {1}, as all others are below {2}", word.text, things.kind, name));
  };
  if (const Word* odd = OddNumber(words))
    odd->record->Doubt(Format("{0} is no number, as all others are below {1}", odd->text, name));

  const bool isKey = column == 0;
  std::erase_if(words, [&](const Word& word) { return word.text == "0"; });
  std::vector<const Things*> namesakes;
  for (const Things& things : _things)
    if (!isKey && SoundAlike(name, things.key)) namesakes.push_back(&things);
  std::ranges::stable_sort(namesakes, std::greater(), [&](const Things* things) {
    return std::ranges::count_if(words, [&](const Word& word) { return things->Has(word.text); });
  });
  if (const auto strangers = StrangersTo(namesakes, words, 1)) return tell(*strangers, *namesakes.front());

  std::erase_if(words, [&](const Word& word) { return IsNumber(word.text) && (isKey || IsShort(word.text)); });
  std::optional<Words> fewest;
  const Things* nearest = nullptr;
  for (const Things& things : _things) {
    if (isKey && (things.table || things.areFiles)) continue;  // a new thing may well have neither yet
    const auto strangers = StrangersTo({&things}, words, isKey && &things != &_things.front() ? ManyKeys : 2);
    if (strangers && (!fewest || strangers->size() < fewest->size())) fewest = strangers, nearest = &things;
  }
  if (fewest) tell(*fewest, *nearest);
}

}  // namespace content
