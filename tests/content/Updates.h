#pragma once
#include "content/updates/InstalledPatches.h"

/// What lies in its draft, if anything, comes as the game itself takes an update over.
inline void InstallUpdate(const GameVersion& version, const GameVersion& base) {
  InstalledPatches::CompleteDraft(version, base, "");
  InstalledPatches::PutInPlace(version);
}
