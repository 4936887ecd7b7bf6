#pragma once
#include "content/updates/InstalledPatches.h"

/// Installs an update as the game does. Its files must be in the update's draft folder; without any, the update is
/// empty.
inline void InstallUpdate(const GameVersion& version, const GameVersion& base) {
  InstalledPatches::MarkUnpackedComplete(version, base, "");
  InstalledPatches::InstallPatch(version);
}
