#pragma once
#include "engine/files/text/Json.h"

/// Converts records to JSON, but skips fields that have their default value. This keeps saves small, because such
/// records are never deleted. When the JSON is read, missing fields get their default value.
template <class T>
Json ToCompactJson(const std::vector<T>& notes) {
  const Json empty = ToJson(T{});
  Json::Items told;
  for (const T& note : notes) {
    Json::Members fields = ToJson(note).AsObject();
    std::erase_if(fields, [&](const Json::Member& field) { return field.second == empty[field.first]; });
    told.push_back(std::move(fields));
  }
  return told;
}
