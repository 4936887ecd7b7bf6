#include "engine/motion/Keys.h"

#include "engine/files/text/Json.h"

namespace engine {
namespace {

enum class KeyMode : uint8_t { Soft, Corner, Hold };

struct KeyTime {
  float time;
  KeyMode mode;
};

KeyMode KeyModeOf(const Json& key) {
  const Json& last = key.AsList().back();
  if (last.Is(Kind::Bool)) return KeyMode::Hold;
  if (!last.Is(Kind::Text)) return KeyMode::Soft;
  if (last.AsText() == "corner") return KeyMode::Corner;
  if (last.AsText() == "hold") return KeyMode::Hold;
  throw last.Error("a key is \"corner\", \"hold\" or soft");
}

float NumberOrBool(const Json& value) {
  return value.Is(Kind::Bool) ? static_cast<float>(value.AsBool()) : value.AsFloat();
}

std::vector<KeyTime> ReadKeyTimes(const Json& keys) {
  std::vector<KeyTime> times;
  for (const Json& key : keys.AsList()) {
    AddKey(times, {key[0].AsFloat(), KeyModeOf(key)}, key);
  }
  if (times.empty()) throw keys.Error("there are no keys");
  return times;
}

/// The part of a curve between two keys.
struct Segment {
  float length = 0, slope = 0;  // length 0: there is no curve, for example before the first key
};

/// Returns the slope at the key between two segments, so that the curve is smooth and never goes beyond the keys'
/// values.
float SoftSlope(const Segment& before, const Segment& after) {
  if (before.length == 0 || after.length == 0 || before.slope * after.slope <= 0) return 0;
  float a = 2 * after.length + before.length, b = after.length + 2 * before.length;
  return (a + b) / (a / before.slope + b / after.slope);
}

void SetSlopes(std::vector<CurveKey>& curve, const std::vector<KeyTime>& times, float loopLength) {
  size_t count = curve.size();
  std::vector<Segment> after(count);
  for (size_t i = 0; i + 1 < count; ++i)
    if (float length = curve[i + 1].time - curve[i].time; times[i].mode != KeyMode::Hold)
      after[i] = {length, (curve[i + 1].value - curve[i].value) / length};
  bool isLoop =
      loopLength > 0 && curve[0].time == 0 && curve.back().time == loopLength && curve[0].value == curve.back().value;
  if (isLoop) after[count - 1] = after[0];

  for (size_t i = 0; i < count; ++i) {
    Segment before = i > 0 ? after[i - 1] : isLoop && count > 1 ? after[count - 2] : Segment();
    curve[i].slopeIn = curve[i].slopeOut = SoftSlope(before, after[i]);
  }
  // Returns the slope of the curve at a corner. If the other key is also a corner, the curve is a straight line. If it
  // is smooth, the curve is a parabola, like the path of a thrown ball.
  auto arc = [](const Segment& segment, const KeyTime& other, float slope) {
    return other.mode == KeyMode::Corner ? segment.slope : 2 * segment.slope - slope;
  };
  for (size_t i = 0; i < count; ++i) {
    if (times[i].mode == KeyMode::Hold) curve[i].slopeOut = std::numeric_limits<float>::infinity();
    if (times[i].mode != KeyMode::Corner) continue;
    if (i > 0) curve[i].slopeIn = arc(after[i - 1], times[i - 1], curve[i - 1].slopeOut);
    if (i + 1 < count) curve[i].slopeOut = arc(after[i], times[i + 1], curve[i + 1].slopeIn);
  }
}

}  // namespace

void CheckOrder(float before, float time, const Json& key) {
  if (time <= before) throw key.Error("the keys are not in order of time");
}

float ReadLength(const Json& json) {
  float length = json.AsFloat();
  if (length < 0) throw json.Error("an animation cannot be that short");
  return length;
}

std::vector<Curve> ReadCurves(const Json& keys, float loopLength) {
  std::vector<KeyTime> times = ReadKeyTimes(keys);
  auto channels = [](const Json& key) { return key.AsList().size() - 1 - key.AsList().back().Is(Kind::Text); };
  std::vector<Curve> curves(channels(keys[0]));
  for (size_t channel = 0; channel < curves.size(); ++channel) {
    std::vector<CurveKey> curve;
    curve.reserve(times.size());  // exactly this size: spare memory in ten thousand curves would add up
    for (size_t i = 0; i < times.size(); ++i) {
      const Json& key = keys[static_cast<int>(i)];
      if (channels(key) != curves.size()) throw key.Error("the keys have different lengths");
      curve.push_back({times[i].time, NumberOrBool(key[static_cast<int>(channel) + 1])});
    }
    SetSlopes(curve, times, loopLength);
    curves[channel].SetKeys(std::move(curve));
  }
  if (curves.empty()) throw keys[0].Error("a key needs a value");
  return curves;
}

float LastTime(const Json& keys) { return keys.AsList().empty() ? 0 : keys.AsList().back()[0].AsFloat(); }

}  // namespace engine
