#pragma once
#include "engine/files/text/Json.h"

/// Notes that each save takes along for years. A reader leaves alone what a note does not have, so only what differs
/// from an empty one is told.
template <class T>
Json ShortNotes(const std::vector<T>& notes) {
  const Json empty = ToJson(T{});
  Json::Items told;
  for (const T& note : notes) {
    Json::Members fields = ToJson(note).AsObject();
    std::erase_if(fields, [&](const Json::Member& field) { return field.second == empty[field.first]; });
    told.push_back(std::move(fields));
  }
  return told;
}
