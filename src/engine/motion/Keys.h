#pragma once
#include <string>
#include <vector>

#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// Reads the keys of an animation file: [time, number, …], with one number for each channel of the value, such as x and
/// y. Normally, the curve is smooth at a key: it slows down where the value turns back, and never goes beyond the
/// values of the keys. A text at the end of a key changes that:
/// - "corner" keeps the full speed before and after the key, like a bouncing ball.
/// - "hold" keeps the value until the next key. Keys with true or false always do that.
/// `loopLength`: the length of an animation that loops, otherwise 0. If the first and the last key of a loop have the
/// same value, the curve is also smooth where the loop starts again.
std::vector<Curve> ReadCurves(const Json& keys, float loopLength);

/// Returns the time of the last key.
float LastTime(const Json& keys);
/// Reads the length of an animation. Throws if it is negative.
float ReadLength(const Json& json);
void CheckOrder(float before, float time, const Json& key);

/// Adds a key to the end of the list. Throws if its time is not after the last key's.
template <class Key>
void AddKey(std::vector<Key>& keys, Key key, const Json& jsonForError) {
  if (!keys.empty()) CheckOrder(keys.back().time, key.time, jsonForError);
  keys.push_back(std::move(key));
}

/// Returns the last key whose time is not after `time`, or null if there is none. The keys must be sorted by time.
template <class Key>
const Key* LastKeyUpTo(const std::vector<Key>& keys, float time) {
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  return next == keys.begin() ? nullptr : &next[-1];
}

}  // namespace engine
