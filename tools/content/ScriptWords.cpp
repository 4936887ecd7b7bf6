#include "tools/content/ScriptWords.h"

#include "engine/files/Files.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Slips.h"

namespace content {
namespace {

constexpr size_t TellingLetters = 5;  // a shorter text is near to others by chance

bool IsWordPart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// Each word with its place in the text; none begins with a digit.
template <class Step>
void EachWord(std::string_view text, Step step) {
  for (size_t at = 0; at < text.size(); ++at) {
    if (!IsWordPart(text[at])) continue;
    const size_t start = at;
    while (at < text.size() && IsWordPart(text[at])) ++at;
    if (!std::isdigit(static_cast<unsigned char>(text[start]))) step(text.substr(start, at - start), start);
  }
}

}  // namespace

ScriptWords::ScriptWords(const Sources& sources) : _known(NamesOfProgram()) {
  LearnSources();
  std::ranges::for_each(sources.BuiltIn.Files, [&](const SourceFile& file) { Read(file); });
  for (const auto* bundles : {&sources.PackBundles, &sources.PatchBundles})
    for (const SourceGroup& bundle : *bundles)
      std::ranges::for_each(bundle.Files, [&](const SourceFile& file) { Read(file); });
  const auto isSaid = [&](const std::string& word) { return _known.contains(word) || _said.contains(word); };
  for (const auto& [word, place] : _said)
    if (place.times == 1 && !IsKnown(word) &&
        (!place.isText || (word.size() >= TellingLetters && IsSlipOf(word, isSaid))))
      Log::Error("{}:{}: nobody else says {}: it is misspelt, or of no use", *place.file, place.line, word);
}

void ScriptWords::Read(const SourceFile& file) {
  constexpr std::string_view Written[] = {".prefab", ".scene", ".json", ".csv", ".asset", ".controller"};
  Learn(file.Path);
  const std::string ending = std::filesystem::path(file.From).extension();
  if (ending == ".lua")
    ReadScript(file.From, Files::ReadText(file.From).value());
  else if (std::ranges::count(Written, ending))
    Learn(Files::ReadText(file.From).value());
  for (const std::string& sequel : file.Sequels) Learn(Files::ReadText(sequel).value());
}

void ScriptWords::Learn(std::string_view text) {
  EachWord(text, [&](std::string_view word, size_t) { _known.emplace(word); });
}

/// A text that is joined to another need not be whole.
void ScriptWords::ReadScript(const std::string& file, std::string_view script) {
  int line = 0;
  for (size_t start = 0; start < script.size(); start = script.find('\n', start) + 1) {
    std::string_view code = script.substr(start, script.find('\n', start) - start);
    code = code.substr(0, code.find("--"));
    ++line;
    EachWord(code, [&](std::string_view word, size_t at) {
      const bool isText = std::ranges::count(code.substr(0, at), '"') % 2 == 1;
      const std::string_view before = code.substr(0, at), behind = code.substr(at + word.size());
      const bool isPart = before.ends_with(".. \"") || behind.starts_with("\" ..") || before.ends_with('#');
      if (isText && isPart) return;  // of a name, or of a colour
      const auto [place, isNew] = _said.try_emplace(std::string(word), Place{&file, line, isText});
      ++place->second.times;
    });
    if (script.find('\n', start) == script.npos) break;
  }
}

/// The names by which the program calls scripts stand in its sources, as texts.
void ScriptWords::LearnSources() {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(PROGRAM_SOURCES)) {
    if (!entry.is_regular_file()) continue;
    const std::string source = Files::ReadText(entry.path()).value();
    for (size_t start = source.find('"'); start != source.npos;) {
      const size_t end = source.find_first_of("\"\n", start + 1);
      Learn(std::string_view(source).substr(start, end - start));
      start = end == source.npos ? end : source.find('"', end + 1);
    }
  }
}

/// "Button_Play" is the button of the object "Play".
bool ScriptWords::IsKnown(const std::string& word) const {
  const size_t kind = word.find('_');
  return _known.contains(word) || (kind != word.npos && _known.contains(word.substr(kind + 1)));
}

}  // namespace content
