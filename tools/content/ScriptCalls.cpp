#include "tools/content/ScriptCalls.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Sources.h"
#include "tools/content/Words.h"

namespace content {
namespace {

struct Token {
  std::string_view text;  // a name, a sign, or the first quotation mark of a text
  int line;
};

/// A script's names and signs, without its comments and texts.
class Tokens {
 public:
  explicit Tokens(std::string_view script) : _rest(script) {
    while (!_rest.empty()) Next();
  }
  std::vector<Token> All;

 private:
  void Take(size_t length) {
    length = std::min(length, _rest.size());
    _line += static_cast<int>(std::ranges::count(_rest.substr(0, length), '\n'));
    _rest.remove_prefix(length);
  }
  void TakeBehind(std::string_view end, size_t from) {
    const size_t at = _rest.find(end, from);
    Take(at == _rest.npos ? at : at + end.size());
  }
  /// "[==[", with a bracket and as many signs as it needs to end; empty when there is none at this place.
  std::string LongEnd(size_t at) const {
    if (at >= _rest.size() || _rest[at] != '[') return "";
    const size_t second = _rest.find_first_not_of('=', at + 1);
    if (second == _rest.npos || _rest[second] != '[') return "";
    return "]" + std::string(second - at - 1, '=') + "]";
  }
  void Next() {
    const char first = _rest.front();
    const bool isComment = _rest.starts_with("--");
    if (const std::string end = LongEnd(isComment ? 2 : 0); !end.empty()) {
      if (!isComment) Add(1);
      TakeBehind(end, 0);
    } else if (isComment) {
      TakeBehind("\n", 0);
    } else if (first == '"' || first == '\'') {
      Add(1);
      size_t end = 1;
      while (end < _rest.size() && _rest[end] != first) end += _rest[end] == '\\' ? 2 : 1;
      Take(end + 1);
    } else if (IsWordPart(first)) {
      const size_t end = std::ranges::find_if_not(_rest, IsWordPart) - _rest.begin();
      Add(end);
      Take(end);
    } else {
      const size_t length = _rest.starts_with("..") || _rest.starts_with("==") ? 2 : 1;
      if (!std::isspace(static_cast<unsigned char>(first))) Add(length);
      Take(length);
    }
  }
  void Add(size_t length) { All.push_back({_rest.substr(0, length), _line}); }

  std::string_view _rest;
  int _line = 1;
};

}  // namespace

ScriptCalls::ScriptCalls(const std::vector<const SourceFile*>& scripts) : _known(NamesOfProgram()) {
  std::vector<Script> read;
  for (const SourceFile* file : scripts) read.push_back(Read(*file));
  for (const Script& script : read)
    for (const Call& call : script.calls)
      if (!_known.contains(call.name))
        Log::Error("{}:{}: nothing has an operation {}", script.file->From, call.line, call.name);
}

/// Whatever a script gives a value to, it may call.
ScriptCalls::Script ScriptCalls::Read(const SourceFile& file) {
  Script script{&file, {}};
  const std::string text = Files::ReadText(file.From).value();
  const std::vector<Token> tokens = Tokens(text).All;
  const auto at = [&](size_t place) { return place < tokens.size() ? tokens[place].text : std::string_view(); };
  bool isHead = false;  // between "function" and its parameters
  for (size_t place = 0; place < tokens.size(); ++place) {
    const std::string_view before = place > 0 ? at(place - 1) : "", next = at(place + 1);
    const bool isCall = next == "(" || next == "{" || next == "\"" || next == "'";
    if (at(place) == "function") isHead = true;
    if (at(place) == "(") isHead = false;
    if (!IsWordPart(at(place).front())) continue;
    if (isHead || next == "=")
      _known.insert(std::string(at(place)));
    else if (isCall && (before == ":" || before == "."))
      script.calls.push_back({std::string(at(place)), tokens[place].line});
  }
  return script;
}

}  // namespace content
