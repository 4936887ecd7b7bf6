#pragma once
#include "content/GameVersion.h"

struct InstalledPatch {
  std::string base;
  Table<std::string, int64_t> files;
  Table<std::string, std::string> digests;  // none of an update from before they were recorded
  bool isDamaged = false;                   // one of them does not fit any more
};

/// What each update on the device consists of. An update that has lost something does not count, and is fetched again.
/// One that is only damaged counts until then: without a network it is better than none.
struct InstalledPatches {
  /// Behind an update that lies whole in its folder. For any thread.
  static bool Record(const GameVersion& base, const GameVersion& version);
  /// At the start, when none is in use yet: deletes all others below that version. A new program has in its package
  /// what they brought, or the server has led past one that was damaged.
  static void KeepWayTo(const GameVersion& version);
  /// That version, or the one below the first update on the way that is not whole.
  static GameVersion WholeUpTo(const GameVersion& version);
  /// The same for damage. From there the next updates are fetched.
  static GameVersion SoundUpTo(const GameVersion& version);
  /// Reads every file of them. For any thread.
  static void FindDamage();
};
