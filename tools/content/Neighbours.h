#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Warns of a number that can be read and is hardly meant: one that lies far outside its neighbours in the same column,
/// and the largest one at the head of rows that grow elsewhere. Numbers that the second row tells of are meant so.
void CheckNeighbours(const std::vector<SheetTable>& tables);

}  // namespace content
