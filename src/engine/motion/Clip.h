#pragma once
#include <string>
#include <vector>

#include "engine/core/types/Call.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// What a track of a clip animates.
enum class ClipValue : uint8_t { Position, Rotation, Scale, Active, Sprite, Colour, Field };

struct SpriteKey {
  float time = 0;
  Asset<Sprite> sprite;
};

/// Animates one value of an object. The object is the one that plays the clip, or is below it.
struct ClipTrack {
  std::string path;  // path of the object; empty: the object that plays the clip
  ClipValue value = ClipValue::Field;
  std::string field;           // for ClipValue::Field, such as "Image.fillAmount"
  int first = 0;               // the part of the value that the first curve animates, such as 1 for y or green
  std::vector<Curve> numbers;  // one per part of the value
  std::vector<SpriteKey> sprites;
};

/// Calls a method by its name on the components of the object that plays the clip.
struct ClipCall {
  float time = 0;
  std::string operation;
  CallValue value;
};

/// An animation: values over time and method calls. Animators and clip players play it.
class Clip : public Tracked {
 public:
  /// Reads a file such as:
  /// { "length": 1.2, "loop": true,
  ///   "tracks": [{ "path": "Lid", "value": "position.y", "keys": [[0, 0], [0.5, 2], [1.2, 0]] }],
  ///   "calls": [{ "time": 0.5, "operation": "OnOpened", "value": "wide" }] }
  /// ReadCurves() in Keys.h describes the keys. A rotation with four numbers is a quaternion. Without "length", the
  /// clip ends at its last key or call. Throws JsonError.
  static Asset<Clip> Read(std::string name, const Json& json);

  const std::string& Name() const { return _name; }
  float Length() const { return _length; }
  bool Loops() const { return _loops; }
  const std::vector<ClipTrack>& Tracks() const { return _tracks; }
  const std::vector<ClipCall>& Calls() const { return _calls; }

 private:
  std::string _name;
  float _length = 0;
  bool _loops = false;
  std::vector<ClipTrack> _tracks;
  std::vector<ClipCall> _calls;  // sorted by time
};

}  // namespace engine
