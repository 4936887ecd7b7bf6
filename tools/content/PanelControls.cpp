#include "tools/content/PanelControls.h"

#include <unordered_set>

#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextGraphic.h"
#include "tools/content/Words.h"

namespace content {
namespace {

void LearnNames(SceneObject& object, std::unordered_set<std::string>& names) {
  names.insert(object.Name());
  for (int at = 0; at < object.ChildCount(); ++at) LearnNames(*object.Child(at), names);
}

/// How far its middle lies outside the other.
float Distance(const Rectangle& label, const Rectangle& frame) {
  const auto corners = label.WorldCorners();
  Vector2 middle;
  frame.WorldToLocal((corners[0] + corners[2]) * 0.5f, middle);
  const Rect area = frame.Local();
  return std::max(
      {area.x - middle.x, middle.x - area.x - area.width, area.y - middle.y, middle.y - area.y - area.height});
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
    Log::Error("{}:{}: the panel has nothing called {}", file, LineOf(script, at), name);
  });
}

void CheckButtons(const std::string& file, std::string_view text, std::string_view script, SceneObject& panel) {
  for (const auto& button : panel.AllBelow<Button>()) {
    const std::string name = button->Object()->Name();
    const size_t place = text.find("\"name\": \"" + name + R"(", "template": "Prefabs/UI/)");
    if (place == text.npos || name.starts_with('_') || !button->Clicked.Calls.empty()) continue;
    bool isMeant = text.substr(0, place).ends_with("\", ");                                   // by its id
    const std::string asked = '_' + name.substr(0, name.find_last_not_of("0123456789") + 1);  // "Button_Cup" .. 2
    EachWord(script, [&](std::string_view word, size_t) { isMeant |= word == name || word.ends_with(asked); });
    EachWord(text, [&](std::string_view word, size_t at) {
      isMeant |= word == name && text[at - 1] == '/' && text[at + word.size()] != '/';  // or what lies on it is meant
    });
    if (!isMeant) Log::Warning("{}:{}: nobody listens to the button {}", file, LineOf(text, place), name);
  }
}

void CheckPlaces(const std::string& file, std::string_view text, SceneObject& panel) {
  const auto object = panel.Child("Frame");
  const auto frame = object ? object->Get<Rectangle>() : nullptr;
  if (!frame || std::min(frame->Size().x, frame->Size().y) <= 0) return;  // one that fills the screen needs a screen
  for (const auto& label : object->AllBelow<TextGraphic>()) {
    const auto place = label->Object()->Get<Rectangle>();
    const bool isRolled = label->Object()->GetAbove<ScrollView>() != nullptr;
    if (!place || isRolled || Distance(*place, *frame) <= 0) continue;
    const std::string name = label->Object()->Name();
    const int line = LineOf(text, text.find('"' + name + '"'));  // or a template of the kit names it
    Log::Warning("{}:{}: {} lies beside the panel's frame", file, line, name);
  }
}

}  // namespace content
