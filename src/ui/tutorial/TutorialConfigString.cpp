#include "ui/tutorial/TutorialConfigString.h"

#include "engine/files/text/Text.h"

namespace {

constexpr size_t None = std::string_view::npos;

bool IsIdentifier(std::string_view text) {
  return !text.empty() && std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

/// Returns the position of the comma behind the first argument, or None if there is only one argument.
size_t EndOfFirstArgument(std::string_view list) {
  if (list.find_first_of(",()") == 0) return None;
  int depth = 0;
  for (size_t at = 0; at < list.size() && depth >= 0; ++at) {
    if (list[at] == ',' && depth == 0) return at;
    depth += (list[at] == '(') - (list[at] == ')');
  }
  return None;
}

}  // namespace

TutorialConfigString TutorialConfigString::Parse(const std::string& text) {
  TutorialConfigString parsed;
  std::string_view list;
  if (size_t open = text.find('('); open != None && text.ends_with(')') && IsIdentifier(text.substr(0, open))) {
    parsed.className = text.substr(0, open);
    list = std::string_view(text).substr(open + 1, text.size() - open - 2);
  }
  for (size_t end; (end = EndOfFirstArgument(list)) != None; list.remove_prefix(end + 1))
    parsed.param.emplace_back(Trim(list.substr(0, end)));
  parsed.param.emplace_back(Trim(list));
  return parsed;
}
