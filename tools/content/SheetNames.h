#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Logs an error for each name in a sheet that today's program knows, but the released one (`program`) doesn't: live
/// events, goals, functions, columns and others.
void CheckProgramKnowsNamesInSheets(const std::vector<SheetTable>& tables,
                                    const std::unordered_set<std::string>& program);

}  // namespace content
