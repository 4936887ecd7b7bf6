#pragma once
#include <string>
#include <vector>

#include "tools/content/PackageFile.h"
#include "tools/content/Released.h"

namespace content {

/// What players of one release get without a new program: the files that are not as they have them.
class Update {
 public:
  /// Throws when nobody has this release.
  Update(const std::vector<PackageFile>& package, const Released& released, GameVersion release);

  /// Players have everything already, and nothing more.
  bool IsEmpty() const { return _isEmpty; }
  /// What the last one has brought, and this one doesn't.
  const std::vector<std::string>& Gone() const { return _gone; }
  GameVersion Number() const { return _number; }
  /// Its files as they are laid over the package, with the list by which the game knows them.
  Bytes Archive() const;
  /// What the record keeps of it.
  const Released::Files& Digests() const { return _digests; }

  /// The list of updates: who has any version of a release is led to its newest. The digests of the archives stand in
  /// the records.
  static std::string Revisions(const Released& released, GameVersion current);
  static std::string ArchiveOf(GameVersion number) { return number.ToString() + ".zip"; }

 private:
  std::vector<const PackageFile*> _files;
  Released::Files _digests;
  std::vector<std::string> _gone;
  bool _isEmpty;
  GameVersion _number;
};

}  // namespace content
