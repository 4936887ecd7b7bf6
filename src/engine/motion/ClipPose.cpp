#include "engine/motion/ClipPose.h"

#include "engine/core/Log.h"
#include "engine/core/objects/Transform.h"
#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/Keys.h"
#include "engine/motion/skeletons/SkeletonSprite.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

/// A track can animate a part of a value, such as y or green. Returns `value` with these parts set to the track's
/// numbers at `time`. The other parts stay the same.
template <class T>
T WithTrackNumbers(T value, const ClipTrack& track, float time) {
  constexpr int Parts = sizeof(T) / sizeof(float);
  float parts[Parts];
  std::memcpy(parts, &value, sizeof value);
  for (int i = 0, count = static_cast<int>(track.numbers.size()); i < count && track.first + i < Parts; ++i)
    parts[track.first + i] = track.numbers[i].At(time);
  std::memcpy(&value, parts, sizeof value);
  return value;
}

Vector3 Mixed(Vector3 old, const ClipTrack& track, float time, float weight) {
  Vector3 now = WithTrackNumbers(old, track, time);
  return weight < 1 ? Vector3::Lerp(old, now, weight) : now;
}

Quaternion Mixed(const Quaternion& old, const ClipTrack& track, float time, float weight) {
  bool whole = track.numbers.size() == 4;
  Quaternion now =
      whole ? WithTrackNumbers(old, track, time) : Quaternion::FromAngles(WithTrackNumbers(old.Angles(), track, time));
  if (!whole && weight >= 1) return now;
  auto dot = [](const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; };
  float rest = dot(old, now) < 0 ? weight - 1 : 1 - weight;  // a negative factor selects the shorter rotation
  Quaternion sum{old.x * rest + now.x * weight, old.y * rest + now.y * weight, old.z * rest + now.z * weight,
                 old.w * rest + now.w * weight};
  float length = std::sqrt(dot(sum, sum));
  return length > 0 ? Quaternion{sum.x / length, sum.y / length, sum.z / length, sum.w / length} : old;
}

bool CanBlend(ClipValue value) {
  return value == ClipValue::Position || value == ClipValue::Rotation || value == ClipValue::Scale;
}

template <class T>
void ApplyTint(const SceneObject& object, const ClipTrack& track, float time) {
  if (Ref<T> one = object.Get<T>()) one->SetTint(WithTrackNumbers(one->Tint(), track, time));
}

void SetSprite(const SceneObject& object, const Asset<Sprite>& sprite) {
  if (Ref<Image> image = object.Get<Image>()) image->SetSprite(sprite);
  Ref<SpriteDrawing> drawing = object.Get<SpriteDrawing>();
  if (drawing && drawing->Picture() != sprite) drawing->SetPictureAndResetSize(sprite);
}

void WriteField(FieldLink& field, const ClipTrack& track, float time) {
  constexpr size_t MaxNumbers = 16;
  float numbers[MaxNumbers];
  size_t count = std::min(track.numbers.size(), MaxNumbers);
  for (size_t i = 0; i < count; ++i) numbers[i] = track.numbers[i].At(time);
  field.Write({numbers, count});
}

}  // namespace

ClipPose::ClipPose(Asset<Clip> clip) : _clip(std::move(clip)), _targets(_clip->Tracks().size()) {}

void ClipPose::BindTargets(SceneObject& root) {
  bool first = !std::exchange(_tied, true);
  for (size_t i = 0; i < _targets.size(); ++i) {
    const ClipTrack& track = _clip->Tracks()[i];
    Target& target = _targets[i];
    Ref<SceneObject> object = track.path.empty() ? Ref<SceneObject>(&root) : root.Child(track.path);
    bool wantsField = object && track.value == ClipValue::Field;
    if (wantsField && (object != target.object || !target.field)) target.field = FieldLink(*object, track.field);
    target.object = object;
    if (first && (!object || (wantsField && !target.field)))
      Log::Warning(&root, "the clip {} finds no {} {}", _clip->Name(), track.path, track.field);
  }
}

void ClipPose::ApplyPose(SceneObject& root, float time, float weight) {
  if (std::exchange(_treeVersion, SceneObject::TreeVersion()) != SceneObject::TreeVersion() || !_tied)
    BindTargets(root);
  for (size_t i = 0; i < _targets.size(); ++i) {
    const ClipTrack& track = _clip->Tracks()[i];
    Target& target = _targets[i];
    if (!target.object || (weight < 0.5f && !CanBlend(track.value))) continue;
    SceneObject& object = *target.object;
    Transform& place = *object.GetTransform();
    switch (track.value) {
      case ClipValue::Position:
        place.SetLocalPosition(Mixed(place.LocalPosition(), track, time, weight));
        break;
      case ClipValue::Rotation:
        place.SetLocalRotation(Mixed(place.LocalRotation(), track, time, weight));
        break;
      case ClipValue::Scale:
        place.SetLocalScale(Mixed(place.LocalScale(), track, time, weight));
        break;
      case ClipValue::Colour:
        ApplyTint<Graphic>(object, track, time);
        ApplyTint<SpriteDrawing>(object, track, time);
        ApplyTint<SkeletonSprite>(object, track, time);
        break;
      case ClipValue::Sprite:
        if (const SpriteKey* key = LastKeyUpTo(track.sprites, time)) SetSprite(object, key->sprite);
        break;
      case ClipValue::Active:
        object.SetActive(track.numbers[0].At(time) >= 0.5f);
        break;
      case ClipValue::Field:
        if (target.field) WriteField(target.field, track, time);
        break;
    }
  }
}

}  // namespace engine
