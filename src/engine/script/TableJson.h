#pragma once
#include "engine/files/text/Json.h"
#include "engine/script/ScriptTable.h"

namespace engine {

/// A list when its keys are 1 to n, else an object, whose keys are texts. Throws JsonError for what has no JSON.
Json JsonOf(const ScriptTable& table);
/// Scripts read lists from 1. A single value gives no table.
ScriptTable TableOf(const Json& json);

}  // namespace engine
