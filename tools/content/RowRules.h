#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds rows whose cells are valid one by one but not together, such as gifts without a quantity or a sale that never
/// ends.
void CheckRowRules(const Sources& sources, const std::vector<SheetTable>& tables);

}  // namespace content
