#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Warns of numbers that are probably typing errors: far outside the range of their neighbours in the same column, or
/// the largest number at the top of rows that grow elsewhere. Numbers are always accepted if the explanations in the
/// sheet's second row mention them.
void WarnOfOutliers(const std::vector<SheetTable>& tables);

}  // namespace content
