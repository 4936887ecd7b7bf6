#include "engine/core/objects/AuthoredComponent.h"

namespace engine {
namespace {

constexpr const char* RectangleClass = "Rectangle";

struct Preset {
  std::string_view name;
  Vector2 min, max;
};
const Preset Presets[] = {{"centre", {0.5f, 0.5f}, {0.5f, 0.5f}}, {"top-left", {0, 1}, {0, 1}},
                          {"top", {0.5f, 1}, {0.5f, 1}},          {"top-right", {1, 1}, {1, 1}},
                          {"left", {0, 0.5f}, {0, 0.5f}},         {"right", {1, 0.5f}, {1, 0.5f}},
                          {"bottom-left", {0, 0}, {0, 0}},        {"bottom", {0.5f, 0}, {0.5f, 0}},
                          {"bottom-right", {1, 0}, {1, 0}},       {"fill", {0, 0}, {1, 1}},
                          {"top-edge", {0, 1}, {1, 1}},           {"bottom-edge", {0, 0}, {1, 0}},
                          {"left-edge", {0, 0}, {0, 1}},          {"right-edge", {1, 0}, {1, 1}}};

const Preset& PresetOf(const Json& name) {
  if (!name.Is(Kind::Text)) return Presets[0];
  for (const Preset& preset : Presets)
    if (preset.name == name.AsText()) return preset;
  throw name.Error("no rectangle is called " + name.AsText());
}

/// Returns the fields of the Rectangle that "rect" describes, for example "rect": ["top", 0, -20, 500, 90].
Json RectangleFields(const Json& rect) {
  const Preset& preset = PresetOf(rect.Is(Kind::Text) ? rect : rect[0]);
  std::vector<float> n;
  if (!rect.Is(Kind::Text))
    for (size_t at = rect[0].Is(Kind::Text); at < rect.AsList().size(); ++at) n.push_back(rect.AsList()[at].AsFloat());

  Vector2 span = preset.max - preset.min, position, size;
  int stretched = (span.x > 0) + (span.y > 0);
  if (stretched == 2 && n.size() <= 1) n.assign(4, n.empty() ? 0.0f : float(n[0]));
  if (stretched == 2 && n.size() == 4) {
    position = {(n[0] - n[2]) / 2, (n[3] - n[1]) / 2};
    size = {-n[0] - n[2], -n[1] - n[3]};
  } else if (stretched == 1 && n.size() == 1) {
    size = {n[0] * span.y, n[0] * span.x};
  } else if (stretched == 0 && n.size() == 2) {
    size = {n[0], n[1]};
  } else if (stretched == 0 && n.size() == 4) {
    position = {n[0], n[1]};
    size = {n[2], n[3]};
  } else {
    throw rect.Error("these are not the numbers of a rectangle at " + std::string(preset.name));
  }

  auto pair = [](Vector2 value) { return Json(Json::Items{value.x, value.y}); };
  return Json::Members{{"anchorMin", pair(preset.min)},
                       {"anchorMax", pair(preset.max)},
                       {"pivot", pair(preset.min + span / 2)},
                       {"anchoredPosition", pair(position)},
                       {"sizeDelta", pair(size)}};
}

/// Reads a component in the short form: the fields directly under the name of its class.
AuthoredComponent ReadShortForm(const std::string& type, const Json& text) {
  Json::Members fields = text.AsObject();
  std::erase_if(fields, [](const Json::Member& field) { return field.first == "enabled"; });
  return {type, &text, std::move(fields), text["enabled"]};
}

/// Reads a component in the long form: { "type": …, "enabled": …, "fields": … }.
AuthoredComponent ReadLongForm(const Json& text, const std::function<void(const JsonError&)>& problem) {
  for (const auto& [name, value] : text.AsObject())
    if (name != "type" && name != "enabled" && name != "fields")
      problem(value.Error("nothing is called " + name + " here"));
  return {text["type"].AsText(), &text["type"], text["fields"], text["enabled"]};
}

}  // namespace

bool AuthoredComponent::IsClassName(std::string_view member) {
  return !member.empty() && ((member[0] >= 'A' && member[0] <= 'Z') || member.find('.') != member.npos);
}

std::vector<AuthoredComponent> AuthoredComponent::Of(const Json& object,
                                                     const std::function<void(const JsonError&)>& problem) {
  std::vector<AuthoredComponent> all;
  auto add = [&](auto read) {
    try {
      all.push_back(read());
    } catch (const JsonError& error) {
      problem(error);
    }
  };
  if (!object.Is(Kind::Table)) return all;
  const Json& rect = object["rect"];
  if (!rect.IsNull()) add([&] { return AuthoredComponent{RectangleClass, &rect, RectangleFields(rect)}; });
  for (const Json::Member& member : object.AsObject()) {
    const Json& value = member.second;
    bool listed = member.first == "components";
    if (!listed && !IsClassName(member.first)) continue;
    for (const Json& text : value.Is(Kind::List) ? std::span(value.AsList()) : std::span(&value, 1))
      add([&] { return listed ? ReadLongForm(text, problem) : ReadShortForm(member.first, text); });
  }
  for (size_t at = 1; at < all.size(); ++at) all[at].refines = !rect.IsNull() && all[at].type == RectangleClass;
  return all;
}

}  // namespace engine
