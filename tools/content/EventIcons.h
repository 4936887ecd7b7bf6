#pragma once
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Finds icons of live events that would never be shown in the home scene.
void CheckEventIconsAreRegistered(const Sources& sources, const std::vector<SheetTable>& sheets);

}  // namespace content
