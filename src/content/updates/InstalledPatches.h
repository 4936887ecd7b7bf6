#pragma once
#include "content/GameVersion.h"

class HotUpdateVersionFileData;

struct InstalledPatch {
  std::string base;
  std::string archive;  // digest of the archive; empty if an earlier version of the game has installed the patch
  Table<std::string, int64_t> files;
  Table<std::string, std::string> digests;  // by file; empty if an earlier version of the game has installed the patch
  bool isDamaged = false;                   // will be downloaded again
};

/// The record of the installed patches: the files of each patch, and the version that it is based on. If files are
/// missing or damaged, the rest of the patch is used until it is downloaded again, because the player may have no
/// network.
struct InstalledPatches {
  /// Returns the lowest version on which the archive can be installed, according to the server's list. The patch
  /// doesn't need the content of any patches in between. Returns `version` itself if the list doesn't contain the
  /// archive.
  static GameVersion LowestBaseVersion(const GameVersion& version, const std::string& archive,
                                       const std::vector<HotUpdateVersionFileData>& offered);
  /// Returns the folder into which the patch is unpacked before it is installed.
  static std::string UnpackedPatchFolder(const GameVersion& version);
  /// Marks an unpacked patch as complete. May be called on any thread.
  static bool MarkUnpackedComplete(const GameVersion& version, const GameVersion& base, const std::string& archive);
  /// Installs a patch that MarkUnpackedComplete() has marked. If this version is installed already, it is replaced, so
  /// the game must not be using it. If the game is killed during the installation, the next start completes it.
  static bool InstallPatch(const GameVersion& version);
  /// Installs all patches that were unpacked completely, but not installed yet. Call this while no patch is in use.
  static void InstallUnpackedPatches();
  /// Deletes the patches that are not part of this version. Their content is also in a later patch or in a new version
  /// of the app, or the server has offered a replacement for a damaged patch. Call this at the start, before any patch
  /// is in use.
  static void DeletePatchesNotIn(const GameVersion& version);
  /// Returns the patches that this version consists of, the oldest first.
  static std::vector<GameVersion> PatchesOf(const GameVersion& version);
  /// Returns `version` if all its patches can be read. Otherwise returns the version before the first unreadable patch.
  static GameVersion LastVersionWithReadablePatches(const GameVersion& version);
  /// Compares the installed patches with the server's list. Stores for each patch the version that it is based on.
  /// Marks a patch as damaged if the list has a different archive for its version.
  static void UpdateRecordFromServerList(const std::vector<HotUpdateVersionFileData>& offered);
  /// Returns `version` if all its patches are undamaged. Otherwise returns the version before the first damaged patch,
  /// and the update continues from there.
  static GameVersion LastUndamagedVersion(const GameVersion& version);
  /// Checks the digests of all installed files. May be called on any thread.
  static void MarkDamagedFiles();
};
