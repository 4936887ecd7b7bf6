// This file contains all functions that use ICU: letter case, the order of names, and regular expressions.
#include <unicode/coll.h>
#include <unicode/regex.h>
#include <unicode/uchar.h>

#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

// NextCharacter() moves `at` past the character it decodes, so the loop needs no step. One
// character becomes one character, but maybe with another number of bytes, so the reserved size is
// just an estimate.
template <class Change>
std::string MapCharacters(std::string_view text, Change change) {
  std::string changed;
  changed.reserve(text.size());
  for (size_t at = 0; at < text.size();) AppendCharacter(changed, change(NextCharacter(text, at)));
  return changed;
}

// Lets ICU read UTF-8 text in place, so the caller's bytes must outlive the view.
struct TextView {
  explicit TextView(std::string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    utext_openUTF8(&view, text.data(), static_cast<int64_t>(text.size()), &error);
  }
  ~TextView() { utext_close(&view); }
  UText view = UTEXT_INITIALIZER;
};

}  // namespace

std::string ToLower(std::string_view text) { return MapCharacters(text, u_tolower); }
std::string ToUpper(std::string_view text) { return MapCharacters(text, u_toupper); }

// Each text has its own position, because letters that differ just in case can differ in their
// number of bytes. Both texts must end together: "ab" isn't equal to "abc".
bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  size_t atA = 0, atB = 0;
  while (atA < a.size() && atB < b.size())
    if (u_tolower(NextCharacter(a, atA)) != u_tolower(NextCharacter(b, atB))) return false;
  return atA == a.size() && atB == b.size();
}

// The collator is built in the first call and then shared; if that throws, the next call tries
// again. The root locale keeps the order independent of the user's language.
int CompareNames(std::string_view a, std::string_view b) {
  static const std::unique_ptr<const icu::Collator> order = [] {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> root(icu::Collator::createInstance(icu::Locale::getRoot(), error));
    if (U_FAILURE(error)) throw std::runtime_error(Format("no order of names: {0}", u_errorName(error)));
    return root;
  }();
  UErrorCode error = U_ZERO_ERROR;
  return order->compareUTF8(a, b, error);
}

// Pattern and its matches share this object, so a match can still look up group names when the
// Pattern is gone.
struct Pattern::Compiled {
  Compiled(std::string_view text, uint32_t flags) : expression(text) {
    UErrorCode error = U_ZERO_ERROR;
    UParseError place;
    TextView view(text);
    pattern.reset(icu::RegexPattern::compile(&view.view, flags, place, error));
    Check(error);
  }
  void Check(UErrorCode error) const {
    if (U_FAILURE(error)) throw std::invalid_argument(Format("pattern {0}: {1}", expression, u_errorName(error)));
  }
  std::string expression;
  std::unique_ptr<const icu::RegexPattern> pattern;
};

Pattern::Pattern(std::string_view expression, PatternOptions options)
    : _compiled(std::make_shared<Compiled>(expression, (options.ignoreCase ? UREGEX_CASE_INSENSITIVE : 0) |
                                                           (options.dotMatchesNewlines ? UREGEX_DOTALL : 0))) {}

const std::string& Pattern::Match::Group(const std::string& name) const {
  UErrorCode error = U_ZERO_ERROR;
  int number = _pattern->pattern->groupNumberFromName(name.c_str(), -1, error);
  _pattern->Check(error);
  return _groups.at(number);
}

std::vector<Pattern::Match> Pattern::Search(std::string_view text, size_t most) const {
  UErrorCode error = U_ZERO_ERROR;
  std::unique_ptr<icu::RegexMatcher> matcher(_compiled->pattern->matcher(error));
  _compiled->Check(error);
  TextView view(text);
  matcher->reset(&view.view);
  std::vector<Match> matches;
  // find() also returns false on an error, which is why the error is checked after the loop.
  while (matches.size() < most && matcher->find(error)) {
    Match& match = matches.emplace_back();
    match._pattern = _compiled;
    match._start = matcher->start64(error);
    for (int group = 0; group <= matcher->groupCount(); ++group) {
      // ICU counts positions in UTF-8 text in bytes, so they fit substr(). A group that took no
      // part starts at -1 and becomes empty: group 1 of "(a)|(b)" in "b".
      int64_t start = matcher->start64(group, error), end = matcher->end64(group, error);
      match._groups.emplace_back(start < 0 ? std::string_view() : text.substr(start, end - start));
    }
  }
  _compiled->Check(error);  // fails, for example, if the search has used too much memory
  return matches;
}

std::optional<Pattern::Match> Pattern::Find(std::string_view text) const {
  auto matches = Search(text, 1);
  return matches.empty() ? std::nullopt : std::optional(std::move(matches[0]));
}
std::vector<Pattern::Match> Pattern::FindAll(std::string_view text) const { return Search(text, SIZE_MAX); }

// Inserts `with` as it stands, so "$1" has no special meaning. With the pattern "\d+" and "-",
// "a1b22" gives "a-" after the first match and "a-b-" after the second.
std::string Pattern::Replace(std::string_view text, std::string_view with) const {
  std::string result;
  size_t at = 0;
  for (const Match& match : FindAll(text)) {
    result.append(text.substr(at, match.Start() - at)).append(with);
    at = match.Start() + match.Text().size();
  }
  return result.append(text.substr(at));
}

}  // namespace engine
