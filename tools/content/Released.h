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

/// What players have, as the repository keeps it: of each release and each of its updates a folder named after the
/// version. "files.txt" has the digest of every file that came with it, "rows.txt" those of each row of its sheets,
/// "names.txt" what saves may refer to since then, "events.txt" when live events run, and "program.txt" what scripts
/// can call there, for an update brings no new program. Of a players' release "keys.txt" has the digests of what its
/// saves and files are enciphered with, and what the list of updates is signed with. The third number of a version
/// counts the updates of a release.
class Released {
 public:
  using Files = Table<std::string, std::string>;  // digests by path
  using Keys =
      std::map<std::string, std::string>;  // digests by what goes by them; none of a rehearsal, which has everybody's
  using Words = std::unordered_set<std::string>;
  struct State {
    Files Digests;
    Table<std::string, Words> Rows;  // by path, as SourceFile tells them
    std::vector<EventDays> Events;
  };
  struct Version : State {
    std::vector<SavedName> Names;
    Words Program;        // of a release
    Released::Keys Keys;  // likewise
  };

  /// A folder that is not there is one without a release.
  explicit Released(std::string folder);
  const Version* Find(GameVersion number) const;
  /// The release and its updates, from the oldest on; none when there was no such release.
  std::vector<GameVersion> LineOf(GameVersion release) const;
  /// The newest of each release's line.
  std::vector<GameVersion> Newest() const;
  /// Each file that updates of the release have brought, as the last of them had it.
  Files Brought(GameVersion release) const;

  /// What content of this version lacks, or has given another meaning, is logged as an error with its place.
  /// Who builds a release anew has no players of it yet.
  void Check(const std::vector<SavedName>& today, const Sources& sources, GameVersion version, bool isAnew) const;
  /// Logs an error for each live event that an update of this release would begin anew while it runs.
  void CheckRuns(const std::vector<EventDays>& today, GameVersion release) const;
  /// Throws when an update of the release would take back what its players have, for it is made of content from before
  /// the last one. An update that only takes something back is meant so.
  void CheckState(const State& today, GameVersion release) const;
  /// Of these rows of a sheet, those that players of the release had once, and have no longer.
  Words FindReturned(const std::string& path, const Words& today, GameVersion release) const;
  /// How many they have of which nothing is left here, not even changed.
  int CountGone(const std::string& path, const Words& today, GameVersion release) const;
  /// Throws when players would lose something by other keys than those of an earlier release.
  void CheckKeys(const Keys& today) const;
  /// Changes with all that Check compares.
  std::string Recipe() const;

  /// Leaves the record of what players have from now on. Of the names, those that are new; of the rows, those of these
  /// files.
  void Add(GameVersion number, const State& files, const std::vector<SavedName>& names, const Words& program = {},
           const Keys& keys = {});
  /// With its updates.
  void Forget(GameVersion release);
  std::string FolderOf(GameVersion number) const;

 private:
  /// Each file as those have it who have this version.
  State InForce(GameVersion number) const;

  std::string _folder;
  std::map<GameVersion, Version> _versions;
};

}  // namespace content
