#include "engine/motion/skeletons/SkeletonData.h"

#include "engine/motion/Keys.h"
#include "engine/motion/Loaders.h"

namespace engine {
namespace {

Vector2 ReadVector(const Json& json, Vector2 usual) {
  return json.IsNull() ? usual : Vector2(json[0].AsFloat(), json[1].AsFloat());
}

Colour ReadColour(const Json& json) {
  return {json[0].AsFloat(), json[1].AsFloat(), json[2].AsFloat(), json[3].IsNull() ? 1 : json[3].AsFloat()};
}

/// Converts names to their indexes. Other parts of the file refer to bones, pictures and slots by name.
struct Names {
  std::vector<std::string> list;
  int IndexOrThrow(const Json& name) const {
    auto found = std::ranges::find(list, name.AsText());
    if (found == list.end()) throw name.Error("there is nothing called " + name.AsText());
    return static_cast<int>(found - list.begin());
  }
};

}  // namespace

class SkeletonReader {
 public:
  SkeletonReader(SkeletonData& data, const Json& json) : _data(data), _json(json) {
    if (json.Has("atlas")) _atlas = json["atlas"].AsText() + ":";
    if (json.Has("mix")) data._mix = json["mix"].AsFloat();
    for (const Json& bone : json["bones"].AsList()) ReadBone(bone);
    for (const auto& [name, picture] : json["pictures"].AsObject()) _pictures.list.push_back(name);
    for (const Json& slot : json["slots"].AsList()) ReadSlot(slot);
    if (json.Has("skins"))
      for (const Json& skin : json["skins"].AsList()) ReadSkin(skin["name"].AsText(), skin["sprites"]);
    else
      ReadSkin("default", {});
    if (json.Has("animations"))
      for (const auto& [name, animation] : json["animations"].AsObject()) ReadAnimation(name, animation);
  }

 private:
  void ReadBone(const Json& json) {
    Bone bone{.name = json["name"].AsText()};
    if (json.Has("parent")) bone.parent = _bones.IndexOrThrow(json["parent"]);
    bone.rest = {ReadVector(json["at"], {}), json.Has("turn") ? json["turn"].AsFloat() : 0,
                 ReadVector(json["scale"], {1, 1})};
    _bones.list.push_back(bone.name);
    _data._bones.push_back(std::move(bone));
  }

  void ReadSlot(const Json& json) {
    SkeletonSlot slot{.name = json[json.Has("name") ? "name" : "picture"].AsText(),
                      .bone = _bones.IndexOrThrow(json["bone"])};
    if (json.Has("picture")) slot.picture = _pictures.IndexOrThrow(json["picture"]);
    if (json.Has("colour")) slot.colour = ReadColour(json["colour"]);
    _slots.list.push_back(slot.name);
    _data._slots.push_back(std::move(slot));
  }

  void ReadSkin(const std::string& name, const Json& sprites) {
    SkeletonSkin skin{.name = name};
    for (const auto& [picture, json] : _json["pictures"].AsObject())
      skin.pictures.push_back(ReadPicture(json, sprites.Has(picture) ? sprites[picture] : json["sprite"]));
    _data._skins.push_back(std::move(skin));
  }

  SkeletonPicture ReadPicture(const Json& json, const Json& sprite) const {
    SkeletonPicture picture{.sprite = LoadAssetOrReport<Sprite>(_atlas + sprite.AsText(), _data._name)};
    if (!picture.sprite) return picture;
    Vector2 size = picture.sprite->SizeInPixels(), low = -ReadVector(json["joint"], size / 2), high = low + size;
    picture.corners = {low, Vector2(low.x, high.y), high, Vector2(high.x, low.y)};
    return picture;
  }

  void ReadAnimation(const std::string& name, const Json& json) {
    SkeletonAnimation animation{.name = name, .length = ReadLength(json["length"])};
    float loopLength = json.Has("loop") && json["loop"].AsBool() ? animation.length : 0;
    auto curves = [loopLength](const Json& keys) {
      return keys.IsNull() ? std::vector<Curve>() : ReadCurves(keys, loopLength);
    };
    if (json.Has("bones"))
      for (const auto& [bone, tracks] : json["bones"].AsObject())
        animation.bones.push_back(
            {_bones.IndexOrThrow(bone), curves(tracks["move"]), curves(tracks["turn"]), curves(tracks["scale"])});
    if (json.Has("slots"))
      for (const auto& [slot, tracks] : json["slots"].AsObject()) {
        animation.slots.push_back({_slots.IndexOrThrow(slot), curves(tracks["colour"])});
        if (!tracks.Has("picture")) continue;
        for (const Json& key : tracks["picture"].AsList())
          AddKey(animation.slots.back().pictures,
                 {key[0].AsFloat(), key[1].IsNull() ? -1 : _pictures.IndexOrThrow(key[1])}, key);
      }
    if (json.Has("order"))
      for (const Json& key : json["order"].AsList()) AddKey(animation.order, ReadOrder(key), key);
    _data._animations.push_back(std::move(animation));
  }

  /// Reads a key of the draw order: the time, then the names of all slots from back to front.
  OrderKey ReadOrder(const Json& json) const {
    OrderKey key{.time = json[0].AsFloat()};
    for (size_t i = 1; i < json.AsList().size(); ++i)
      key.slots.push_back(_slots.IndexOrThrow(json[static_cast<int>(i)]));
    return key;
  }

  SkeletonData& _data;
  const Json& _json;
  std::string _atlas;
  Names _bones, _pictures, _slots;
};

const SkeletonAnimation* SkeletonData::Animation(std::string_view name) const {
  auto found = std::ranges::find(_animations, name, &SkeletonAnimation::name);
  return found == _animations.end() ? nullptr : &*found;
}

Asset<SkeletonData> SkeletonData::Read(std::string name, const Json& json) {
  auto data = Asset<SkeletonData>::Make();
  data->_name = std::move(name);
  SkeletonReader(*data, json);
  return data;
}

}  // namespace engine
