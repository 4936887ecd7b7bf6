#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds rows whose cells are right one by one, but not together: gifts without their number, a sale that never ends.
void CheckRowRules(const Sources& sources, const std::vector<SheetTable>& tables);

}  // namespace content
