#include "engine/motion/Keys.h"

#include "engine/files/text/Json.h"

namespace engine {
namespace {

enum class Way : uint8_t { Soft, Corner, Hold };

struct Key {
  float time;
  Way way;
};

Way WayOf(const Json& key) {
  const Json& last = key.AsList().back();
  if (last.Is(Kind::Bool)) return Way::Hold;
  if (!last.Is(Kind::Text)) return Way::Soft;
  if (last.AsText() == "corner") return Way::Corner;
  if (last.AsText() == "hold") return Way::Hold;
  throw last.Error("a key is \"corner\", \"hold\" or soft");
}

float Number(const Json& value) { return value.Is(Kind::Bool) ? static_cast<float>(value.AsBool()) : value.AsFloat(); }

std::vector<Key> ReadWays(const Json& keys) {
  std::vector<Key> ways;
  for (const Json& key : keys.AsList()) {
    AddKey(ways, {key[0].AsFloat(), WayOf(key)}, key);
  }
  if (ways.empty()) throw keys.Error("there are no keys");
  return ways;
}

/// The part of a curve between two keys.
struct Stretch {
  float length = 0, slope = 0;  // length 0: there is no part, as before the first key
};

/// Returns the slope at the key between two parts, so that the curve is smooth and never goes beyond the keys' values.
float SoftSlope(const Stretch& before, const Stretch& after) {
  if (before.length == 0 || after.length == 0 || before.slope * after.slope <= 0) return 0;
  float a = 2 * after.length + before.length, b = after.length + 2 * before.length;
  return (a + b) / (a / before.slope + b / after.slope);
}

void SetSlopes(std::vector<CurveKey>& curve, const std::vector<Key>& ways, float end) {
  size_t count = curve.size();
  std::vector<Stretch> after(count);
  for (size_t i = 0; i + 1 < count; ++i)
    if (float length = curve[i + 1].time - curve[i].time; ways[i].way != Way::Hold)
      after[i] = {length, (curve[i + 1].value - curve[i].value) / length};
  bool round = end > 0 && curve[0].time == 0 && curve.back().time == end && curve[0].value == curve.back().value;
  if (round) after[count - 1] = after[0];

  for (size_t i = 0; i < count; ++i) {
    Stretch before = i > 0 ? after[i - 1] : round && count > 1 ? after[count - 2] : Stretch();
    curve[i].slopeIn = curve[i].slopeOut = SoftSlope(before, after[i]);
  }
  // A corner gets the slope that makes the curve to a smooth neighbour a parabola, like the path of a thrown ball.
  auto arc = [](const Stretch& stretch, const Key& other, float slope) {
    return other.way == Way::Corner ? stretch.slope : 2 * stretch.slope - slope;
  };
  for (size_t i = 0; i < count; ++i) {
    if (ways[i].way == Way::Hold) curve[i].slopeOut = std::numeric_limits<float>::infinity();
    if (ways[i].way != Way::Corner) continue;
    if (i > 0) curve[i].slopeIn = arc(after[i - 1], ways[i - 1], curve[i - 1].slopeOut);
    if (i + 1 < count) curve[i].slopeOut = arc(after[i], ways[i + 1], curve[i + 1].slopeIn);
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

std::vector<Curve> ReadCurves(const Json& keys, float end) {
  std::vector<Key> ways = ReadWays(keys);
  auto parts = [](const Json& key) { return key.AsList().size() - 1 - key.AsList().back().Is(Kind::Text); };
  std::vector<Curve> curves(parts(keys[0]));
  for (size_t part = 0; part < curves.size(); ++part) {
    std::vector<CurveKey> curve;
    curve.reserve(ways.size());  // exact size, because there are ten thousand curves
    for (size_t i = 0; i < ways.size(); ++i) {
      const Json& key = keys[static_cast<int>(i)];
      if (parts(key) != curves.size()) throw key.Error("the keys have different lengths");
      curve.push_back({ways[i].time, Number(key[static_cast<int>(part) + 1])});
    }
    SetSlopes(curve, ways, end);
    curves[part].SetKeys(std::move(curve));
  }
  if (curves.empty()) throw keys[0].Error("a key needs a value");
  return curves;
}

float LastTime(const Json& keys) { return keys.AsList().empty() ? 0 : keys.AsList().back()[0].AsFloat(); }

}  // namespace engine
