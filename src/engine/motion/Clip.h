#pragma once
#include <string>
#include <vector>

#include "engine/core/types/Call.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// What a clip writes into.
enum class ClipValue : uint8_t { Position, Rotation, Scale, Active, Sprite, Colour, Field };

struct SpriteKey {
  float time = 0;
  Asset<Sprite> sprite;
};

/// One value of an object below the one that plays the clip.
struct ClipTrack {
  std::string path;  // to the object; empty: the one that plays
  ClipValue value = ClipValue::Field;
  std::string field;           // "Badge.Delay", "Image.fillAmount"
  int first = 0;               // the part of the value that the first curve writes: 1 is y or green
  std::vector<Curve> numbers;  // one for each part
  std::vector<SpriteKey> sprites;
};

/// Calls an operation on the components of the object that plays the clip.
struct ClipCall {
  float time = 0;
  std::string operation;
  CallValue value;
};

/// Values over time, for animators and clip players.
class Clip : public Tracked {
 public:
  /// { "length": 1.2, "loop": true,
  ///   "tracks": [{ "path": "Lid", "value": "position.y", "keys": [[0, 0], [0.5, 2], [1.2, 0]] }],
  ///   "calls": [{ "time": 0.5, "operation": "OnOpened", "value": "wide" }] }
  /// Keys are told in Keys.h. A rotation of four numbers is a quaternion. Without a length, the last key ends it.
  /// Throws JsonError.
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
  std::vector<ClipCall> _calls;  // in order of time
};

}  // namespace engine
