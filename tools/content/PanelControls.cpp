#include "tools/content/PanelControls.h"

#include <unordered_set>

#include "engine/core/Log.h"
#include "engine/core/Table.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/files/text/Json.h"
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

/// Returns how far the middle of the label lies outside the frame.
float DistanceOutside(const Rectangle& label, const Rectangle& frame) {
  const auto corners = label.WorldCorners();
  Vector2 middle;
  frame.WorldToLocal((corners[0] + corners[2]) * 0.5f, middle);
  const Rect area = frame.Local();
  return std::max(
      {area.x - middle.x, middle.x - area.x - area.width, area.y - middle.y, middle.y - area.y - area.height});
}

using OwnObjects = Table<std::string, const Json*>;

/// Collects the objects that the file itself adds to the panel. All others come from shared templates.
void LearnOwn(const Json& object, OwnObjects& own) {
  if (object.Has("name") && (object.Has("template") || object.Has("Button"))) own.Set(object["name"].AsText(), &object);
  if (object.Has("children"))
    for (const Json& child : object["children"].AsList()) LearnOwn(child, own);
}

/// True if the script only changes the control's look here, as in `self:ShowText(ui.Button_Buy, …)`. This doesn't prove
/// that the script handles clicks on the button.
bool IsOnlyShown(std::string_view script, size_t at) {
  while (at > 0 && (IsWordPart(script[at - 1]) || script[at - 1] == '.')) --at;
  const std::string_view before = script.substr(0, at);
  return std::ranges::any_of(std::initializer_list<std::string_view>{":ShowText(", ":Show(", ":Paint(", ":SetShown("},
                             [&](std::string_view word) { return before.ends_with(word); });
}

std::string_view WithoutNumber(std::string_view name) {
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

/// True if this word of a script refers to the button. That includes names in a list, and `"Button_Cup" .. 2`.
bool RefersToButton(std::string_view script, std::string_view word, size_t at, const std::string& button) {
  const char before = at > 0 ? script[at - 1] : ' ';
  if (word == button) return before != '.' && before != ':';  // excludes functions with the same name
  const size_t kind = word.find('_');
  return kind != word.npos && (before == '.' || word.starts_with("Button_")) &&
         WithoutNumber(word.substr(kind + 1)) == WithoutNumber(button) && !IsOnlyShown(script, at);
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
    Log::Error("{}:{}: the panel's template has no object {}", file, LineOf(script, at), name);
  });
}

std::string ButtonsUsedBy(std::string_view script) {
  std::string pressed;
  EachWord(script, [&](std::string_view word, size_t at) {
    if (word.starts_with("Button_") && !IsOnlyShown(script, at)) (pressed += ' ') += word;
  });
  return pressed;
}

void CheckButtons(const std::string& file, std::string_view text, std::string_view script, SceneObject& panel) {
  const Json written = Json::Parse(text);
  OwnObjects own;
  LearnOwn(written, own);
  for (const auto& button : panel.FindAllInTree<Button>()) {
    const std::string name = button->Object()->Name();
    const Json* const* object = own.Find(name);
    if (!object || name.starts_with('_') || !button->Clicked.Calls.empty()) continue;
    bool isMeant = (*object)->Has("id");
    EachWord(script, [&](std::string_view word, size_t at) { isMeant |= RefersToButton(script, word, at, name); });
    EachWord(text, [&](std::string_view word, size_t at) {
      // a path that ends here means the button; a longer one means an object on it
      isMeant |= word == name && text[at - 1] == '/' && text[at + word.size()] != '/';
    });
    if (!isMeant)
      Log::Warning("{}:{}: the button {} has no effect: no script or class listens to it", file, (*object)->Line(),
                   name);
  }
}

void CheckLabelPositions(const std::string& file, std::string_view text, SceneObject& panel) {
  const auto object = panel.Child("Frame");
  const auto frame = object ? object->Get<Rectangle>() : nullptr;
  // a frame that fills the screen has no size here, because there is no screen
  if (!frame || std::min(frame->Size().x, frame->Size().y) <= 0) return;
  for (const auto& label : object->FindAllInTree<TextGraphic>()) {
    const auto place = label->Object()->Get<Rectangle>();
    const bool isRolled = label->Object()->FindUpwards<ScrollView>() != nullptr;
    if (!place || isRolled || DistanceOutside(*place, *frame) <= 0) continue;
    const std::string name = label->Object()->Name();
    const int line = LineOf(text, text.find('"' + name + '"'));  // line 1 if a shared template contains the label
    Log::Warning("{}:{}: {} is outside the panel's frame", file, line, name);
  }
}

}  // namespace content
