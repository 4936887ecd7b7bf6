#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds live events that the program does not know or that never open, stages that come twice, and goals that nobody
/// could reach.
void CheckEventRows(const Sources& sources, const std::vector<SheetTable>& tables);

}  // namespace content
