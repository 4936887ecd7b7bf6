#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Warns of numbers that are probably typing errors:
/// - a number that is far outside the range of its neighbours in the same column
/// - a group of rows that begins with its largest number, if the numbers in the column's other groups increase
/// Numbers are always accepted if the explanations in the sheet's second row mention them.
void WarnOfOutliers(const std::vector<SheetTable>& tables);

}  // namespace content
