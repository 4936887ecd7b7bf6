#pragma once
#include "content/GameVersion.h"

class HotUpdateVersionFileData;

struct InstalledPatch {
  std::string base;
  std::string archive;  // its digest; none of an update from before it was recorded
  Table<std::string, int64_t> files;
  Table<std::string, std::string> digests;  // likewise
  bool isDamaged = false;                   // it is fetched again
};

/// What each update on the device consists of, and what it stands on. One that has lost or spoilt a file serves with
/// the rest until it is fetched again: without a network it is better than none.
struct InstalledPatches {
  /// The lowest version that is offered this archive, which so needs nothing that the updates between have brought. An
  /// archive that nobody is offered has its own.
  static GameVersion BaseOf(const GameVersion& version, const std::string& archive,
                            const std::vector<HotUpdateVersionFileData>& offered);
  /// The folder to unpack it into.
  static std::string DraftOf(const GameVersion& version);
  /// All of it lies there. For any thread.
  static bool CompleteDraft(const GameVersion& version, const GameVersion& base, const std::string& archive);
  /// Takes a complete draft over, in place of what the game must not be using. Whenever that is cut off, the next start
  /// goes on with it.
  static bool PutInPlace(const GameVersion& version);
  /// While no update is in use: those that were put off, or cut off.
  static void PutAllInPlace();
  /// At the start, when none is in use yet: deletes what that version does not consist of. A later update or a new
  /// program has brought it, too, or the server has led past one that was damaged.
  static void KeepWayTo(const GameVersion& version);
  /// The updates that this version consists of, the oldest first.
  static std::vector<GameVersion> WayTo(const GameVersion& version);
  /// That version, or the one below the first update on the way that cannot be read any more.
  static GameVersion ReadableUpTo(const GameVersion& version);
  /// What the list tells of those on the device: on what they stand, and whether another has taken a number since.
  static void CompareWith(const std::vector<HotUpdateVersionFileData>& offered);
  /// That version, or the one below the first update on the way that is not as it was. From there the next are fetched.
  static GameVersion SoundUpTo(const GameVersion& version);
  /// Reads every file of them. For any thread.
  static void FindDamage();
};
