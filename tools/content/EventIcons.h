#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds the icons of live events that nobody would ever see at home.
void CheckEventIcons(const Sources& sources, const std::vector<SheetTable>& sheets);

}  // namespace content
