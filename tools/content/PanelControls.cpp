#include "tools/content/PanelControls.h"

#include <unordered_set>

#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "tools/content/Words.h"

namespace content {
namespace {

void LearnNames(SceneObject& object, std::unordered_set<std::string>& names) {
  names.insert(object.Name());
  for (int at = 0; at < object.ChildCount(); ++at) LearnNames(*object.Child(at), names);
}

}  // namespace

void CheckControls(const std::string& file, std::string_view script, SceneObject& panel) {
  std::unordered_set<std::string> names;
  LearnNames(panel, names);
  EachWord(script, [&](std::string_view word, size_t at) {
    const size_t kind = word.find('_');
    if (kind == word.npos || !script.substr(0, at).ends_with("ui.")) return;
    const std::string name(word.substr(kind + 1));
    if (names.contains(name)) return;
    const auto line = std::ranges::count(script.substr(0, at), '\n') + 1;
    Log::Error("{}:{}: the panel has nothing called {}", file, line, name);
  });
}

}  // namespace content
