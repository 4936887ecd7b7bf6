#pragma once
#include <string>
#include <unordered_set>

#include "tools/content/Sources.h"

namespace content {

/// Logs an error for each class, field and enumerator that templates and data assets name, and that only a later
/// program than this one has: there it would be left out.
void CheckTemplateNames(const Sources& sources, const std::unordered_set<std::string>& program);

}  // namespace content
