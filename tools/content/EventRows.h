#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds live events that the program doesn't know or that never open, duplicate stages, and goals that no player can
/// reach.
void CheckEventRows(const Sources& sources, const std::vector<SheetTable>& tables);

}  // namespace content
