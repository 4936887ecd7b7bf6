#include "engine/motion/Clip.h"

#include "engine/motion/Keys.h"
#include "engine/motion/Loaders.h"

namespace engine {
namespace {

struct ValueName {
  std::string_view name;
  ClipValue value;
  std::string_view parts;
};
constexpr ValueName Values[] = {{"position", ClipValue::Position, "xyz"}, {"rotation", ClipValue::Rotation, "xyz"},
                                {"scale", ClipValue::Scale, "xyz"},       {"colour", ClipValue::Colour, "rgba"},
                                {"active", ClipValue::Active, ""},        {"sprite", ClipValue::Sprite, ""}};

/// Reads what a track animates: "position", "position.y", or the field of a component.
void ReadValue(const std::string& text, ClipTrack& track) {
  size_t dot = text.find('.');
  for (const ValueName& known : Values) {
    if (text.substr(0, dot) != known.name) continue;
    track.value = known.value;
    size_t part = dot == text.npos ? 0 : known.parts.find(text.substr(dot + 1));
    track.first = part == text.npos ? 0 : static_cast<int>(part);
    return;
  }
  track.field = text;
}

ClipTrack ReadTrack(const Json& json, float loopLength, std::string_view file) {
  ClipTrack track;
  if (const Json& path = json["path"]; !path.IsNull()) track.path = path.AsText();
  ReadValue(json["value"].AsText(), track);
  const Json& keys = json["keys"];
  if (track.value == ClipValue::Sprite) {
    for (const Json& key : keys.AsList())
      AddKey(track.sprites, {key[0].AsFloat(), LoadAssetOrReport<Sprite>(key[1].AsText(), file)}, key);
  } else {
    track.numbers = ReadCurves(keys, loopLength);
  }
  return track;
}

CallValue ReadCallValue(const Json& json) {
  if (json.IsNull()) return {};
  return json.Is(Kind::Text) ? CallValue(json.AsText()) : CallValue(json.AsInt());
}

}  // namespace

Asset<Clip> Clip::Read(std::string name, const Json& json) {
  auto clip = Asset<Clip>::Make();
  clip->_name = std::move(name);
  clip->_loops = json.Has("loop") && json["loop"].AsBool();
  if (json.Has("calls"))
    for (const Json& call : json["calls"].AsList())
      clip->_calls.push_back({call["time"].AsFloat(), call["operation"].AsText(), ReadCallValue(call["value"])});
  std::ranges::stable_sort(clip->_calls, {}, &ClipCall::time);

  Json none(Json::Items{});
  const Json& tracks = json.Has("tracks") ? json["tracks"] : none;
  float& length = clip->_length;
  if (!clip->_calls.empty()) length = clip->_calls.back().time;
  for (const Json& track : tracks.AsList()) length = std::max(length, LastTime(track["keys"]));
  if (json.Has("length")) length = ReadLength(json["length"]);
  clip->_tracks.reserve(tracks.AsList().size());
  for (const Json& track : tracks.AsList())
    clip->_tracks.push_back(ReadTrack(track, clip->_loops ? length : 0, clip->_name));
  // Tracks that activate objects come last, so that an object already has its new position when it is activated.
  std::ranges::stable_partition(clip->_tracks, [](const ClipTrack& track) { return track.value != ClipValue::Active; });
  return clip;
}

}  // namespace engine
