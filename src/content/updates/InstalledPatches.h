#pragma once
#include "content/GameVersion.h"

struct InstalledPatch {
  std::string base;
  Table<std::string, int64_t> files;
};

/// What each update on the device consists of. An update that has lost something does not count, and is fetched again.
struct InstalledPatches {
  /// Behind an update that lies whole in its folder. For any thread.
  static bool Record(const GameVersion& base, const GameVersion& version);
  /// That version, or the one below the first update on the way that is not whole.
  static GameVersion WholeUpTo(const GameVersion& version);
};
