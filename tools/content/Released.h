#pragma once
#include <map>
#include <string>
#include <unordered_set>
#include <vector>

#include "content/GameVersion.h"
#include "engine/core/Table.h"
#include "tools/content/EventDays.h"
#include "tools/content/SavedNames.h"

namespace content {

/// Records of what players have, stored in the repository. Each release and each update has a folder, named by its
/// version. The third number of a version counts the updates of a release. The files of a folder: "files.txt" has the
/// digest of each file that came with this version. "rows.txt" has the digests of the rows of its sheets. "names.txt"
/// has the names that saves can refer to since this version. "events.txt" has the days of live events. "program.txt"
/// has the names that scripts can use; only releases have it, because an update doesn't change the program. "keys.txt"
/// has digests of the keys for saves, content and the list of updates; a rehearsal (a trial release) has none.
class Released {
 public:
  using Files = Table<std::string, std::string>;  // key: path, value: digest
  /// digests of keys by their use ("saves", "content", "updates"); empty for a rehearsal (a trial release), whose keys
  /// are public
  using Keys = std::map<std::string, std::string>;
  using Words = std::unordered_set<std::string>;
  struct State {
    Files Digests;
    Table<std::string, Words> Rows;  // key: path of a sheet, value: see SourceFile::Rows()
    std::vector<EventDays> Events;
  };
  struct Version : State {
    std::vector<SavedName> Names;
    Words Program;        // names that scripts can use; empty for an update, which keeps the program
    Released::Keys Keys;  // empty for an update
  };

  /// Reads all records. If the folder doesn't exist, there are no releases.
  explicit Released(std::string folder);
  const Version* Find(GameVersion number) const;
  /// Returns the release and its updates, oldest first. Empty if there was no such release.
  std::vector<GameVersion> VersionsOf(GameVersion release) const;
  /// Returns the newest version of each release.
  std::vector<GameVersion> Newest() const;
  /// Returns all files that updates of the release contained, with their last digests.
  Files UpdatedFiles(GameVersion release) const;

  /// Logs an error for each name in players' saves that is missing in today's content or means something else there.
  /// `isAnew`: the release is built again before it has any players, so its old records are ignored.
  void Check(const std::vector<SavedName>& today, const Sources& sources, GameVersion version, bool isAnew) const;
  /// Logs an error for each running live event that an update of this release would restart.
  void CheckNoEventRestarts(const std::vector<EventDays>& today, GameVersion release) const;
  /// Throws if the content is older than the last update, so that a new update would undo it. An update that only
  /// removes something is accepted.
  void CheckIncludesLastUpdate(const State& today, GameVersion release) const;
  /// Returns the rows of a sheet that players of the release have now.
  Words RowsOfPlayers(const std::string& path, GameVersion release) const;
  /// Returns the rows of `today` that players of the release had once, but don't have any longer.
  Words FindRestoredRows(const std::string& path, const Words& today, GameVersion release) const;
  /// Returns how many rows of the players' sheet are missing today. Changed rows are not counted.
  int CountMissingRows(const std::string& path, const Words& today, GameVersion release) const;
  /// Throws if a key differs from that of an earlier release. Players could then no longer read their saves, the
  /// content or updates.
  void CheckKeys(const Keys& today) const;
  /// Returns a text that contains all released names. If it has changed, Check() must run again.
  std::string Recipe() const;

  /// Stores the record of a new version: the digests of `files`, the rows of their sheets, and the names that no
  /// earlier version has.
  void Add(GameVersion number, const State& files, const std::vector<SavedName>& names, const Words& program = {},
           const Keys& keys = {});
  /// Deletes the records of a release and its updates.
  void DeleteRecords(GameVersion release);
  std::string FolderOf(GameVersion number) const;

 private:
  /// Returns all files that players of this version have: those of the release, replaced by those of the update.
  State StateOfPlayers(GameVersion number) const;

  std::string _folder;
  std::map<GameVersion, Version> _versions;
};

}  // namespace content
