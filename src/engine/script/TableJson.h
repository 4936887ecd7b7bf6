#pragma once
#include "engine/files/text/Json.h"
#include "engine/script/ScriptTable.h"

namespace engine {

/// Returns a JSON list if the keys are 1 to n. Otherwise returns a JSON object, and all keys must be texts. Throws
/// JsonError if a value can't be written as JSON.
Json JsonOf(const ScriptTable& table);
/// Returns a table for a JSON list or object. The elements of a list start at index 1. Returns ScriptTable{} for any
/// other value.
ScriptTable TableOf(const Json& json);

}  // namespace engine
