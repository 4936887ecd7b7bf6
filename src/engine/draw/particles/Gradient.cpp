/*
 * Interpolates colour and opacity separately, each between its own sorted keys.
 */
#include "engine/draw/particles/Gradient.h"

namespace engine {
namespace {

template <class Key, class Value>
Value Between(const std::vector<Key>& keys, Value Key::* value, float time, Value none) {
  if (keys.empty()) return none;
  // Finds the first key after `time`. Of several keys at the same time, the last one becomes
  // `before`. Since `before.time` <= `time` < `next->time`, the divisor below is above 0.
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return *next.*value;
  const Key& before = next[-1];
  if (next == keys.end()) return before.*value;
  float share = (time - before.time) / (next->time - before.time);
  if constexpr (std::is_same_v<Value, float>)
    return Lerp(before.*value, *next.*value, share);
  else
    return Value::Lerp(before.*value, *next.*value, share);
}

}  // namespace

Gradient::Gradient(std::vector<ColourKey> colours, std::vector<AlphaKey> alphas)
    : _colours(std::move(colours)), _alphas(std::move(alphas)) {
  // Between() does a binary search, which needs sorted keys. The stable sort keeps the given order
  // of keys with equal times, which form a sudden step.
  std::ranges::stable_sort(_colours, {}, &ColourKey::time);
  std::ranges::stable_sort(_alphas, {}, &AlphaKey::time);
}

Colour Gradient::At(float time) const {
  Colour colour = Between(_colours, &ColourKey::colour, time, Colour());
  colour.a = Between(_alphas, &AlphaKey::alpha, time, 1.0f);
  return colour;
}

}  // namespace engine
