#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Logs an error for each live event, goal, operation, column and other name in a sheet that today's program has, and
/// this one of players has not.
void CheckSheetNames(const std::vector<SheetTable>& tables, const std::unordered_set<std::string>& program);

}  // namespace content
