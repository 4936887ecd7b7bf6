#pragma once
#include <string>
#include <vector>

#include "engine/motion/Curve.h"

namespace engine {

class Json;

/// The keys of an animation file: [time, number, …], with as many numbers as the value has parts. The way through a key
/// is soft: it slows down where the value turns back, and never overshoots. A last word changes that: "corner" comes
/// and leaves in full motion, as a ball that bounces; "hold" keeps the value until the next key. Flags always hold.
/// `end`: of an animation that loops, 0 for others; a value that is the same there as at the start passes softly too.
std::vector<Curve> ReadCurves(const Json& keys, float end);

/// The time of a list's last key.
float LastTime(const Json& keys);
/// How long an animation is; never less than nothing.
float ReadLength(const Json& json);
void CheckOrder(float before, float time, const Json& key);

/// A key behind those before it. Throws when its time does not follow theirs.
template <class Key>
void AddKey(std::vector<Key>& keys, Key key, const Json& from) {
  if (!keys.empty()) CheckOrder(keys.back().time, key.time, from);
  keys.push_back(std::move(key));
}

/// The last one of the sorted keys that is due; none before the first.
template <class Key>
const Key* KeyAt(const std::vector<Key>& keys, float time) {
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  return next == keys.begin() ? nullptr : &next[-1];
}

}  // namespace engine
