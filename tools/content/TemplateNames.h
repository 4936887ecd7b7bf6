#pragma once
#include <string>
#include <unordered_set>

#include "tools/content/Sources.h"

namespace content {

/// Logs an error for each class, field and enumerator in templates and data assets that the released program
/// (`program`) doesn't have. That program would ignore them.
void CheckProgramKnowsNamesInTemplates(const Sources& sources, const std::unordered_set<std::string>& program);

}  // namespace content
