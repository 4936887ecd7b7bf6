#include "content/updates/InstalledPatches.h"

#include "engine/files/Paths.h"
#include "engine/files/text/JsonFile.h"
#include "framework/ciphers/DigestUtility.h"

namespace {

std::string PatchRecordFile() { return Paths::Persistent() + "/TESSEL_PATCHES"; }

/// By version: what it builds on, and the length of each of its files.
using PatchRecord = Table<std::string, InstalledPatch>;

PatchRecord ReadPatchRecord() { return ReadJsonFile<PatchRecord>(PatchRecordFile()).value_or(PatchRecord()); }

bool IsWhole(const std::string& folder, const InstalledPatch& patch) {
  return std::ranges::all_of(patch.files.Keys(), [&](const std::string& name) {
    return Files::Exists(folder + "/" + name) && Files::Size(folder + "/" + name) == patch.files.Get(name);
  });
}

bool HasItsDigests(const std::string& folder, const InstalledPatch& patch) {
  return std::ranges::all_of(patch.digests.Keys(), [&](const std::string& name) {
    return DigestUtility::MD5OfFile(folder + "/" + name) == patch.digests.Get(name);
  });
}

/// Of the folder and of those in it.
std::vector<std::string> FilesBelow(const std::string& folder, const std::string& inside = "") {
  std::vector<std::string> files;
  for (const std::string& name : Files::List(folder)) files.push_back(inside + name);
  for (const std::string& name : Files::ListFolders(folder))
    std::ranges::move(FilesBelow(folder + "/" + name, inside + name + "/"), std::back_inserter(files));
  return files;
}

/// Nobody can tell what an update without a record has lost.
template <class Counts>
GameVersion UpTo(const GameVersion& version, Counts counts) {
  const GameVersion app = GameVersion::ProjectVersion();
  const PatchRecord record = ReadPatchRecord();
  for (GameVersion one = version, base; one > app; one = base) {
    base = GameVersion::Parse(record.Get(one.ToString()).base);
    if (!record.Has(one.ToString()) || base >= one) return app;
  }
  GameVersion reached = version;
  for (const auto& [name, patch] : record) {
    const GameVersion one = GameVersion::Parse(name);
    if (one <= app || one > version || counts(one, patch)) continue;
    Log::Warning("The update {} is not as it was any more", name);
    reached = std::min(reached, GameVersion::Parse(patch.base));
  }
  return reached;
}

/// The server may lead past an update that was damaged or cut off. That one never comes again, and what is left of it
/// must neither keep out the new one nor mix with it.
void LeaveOut(PatchRecord& record, const GameVersion& base, const GameVersion& version) {
  const auto isBetween = [&](const std::string& name) {
    const GameVersion one = GameVersion::Parse(name);
    return name.starts_with(one.ToString()) && base < one && one < version;
  };
  for (const std::string& folder : Files::ListFolders(Paths::Persistent()))
    if (isBetween(folder)) Files::DeleteFolder(Paths::Persistent() + "/" + folder);
  for (const std::string& name : record.Keys())
    if (isBetween(name)) record.Remove(name);
}

}  // namespace

bool InstalledPatches::Record(const GameVersion& base, const GameVersion& version) {
  const std::string folder = version.GetPatchFolder();
  InstalledPatch patch{.base = base.ToString()};
  for (const std::string& name : FilesBelow(folder)) {
    patch.files.Set(name, Files::Size(folder + "/" + name));
    patch.digests.Set(name, DigestUtility::MD5OfFile(folder + "/" + name));
  }
  PatchRecord record = ReadPatchRecord();
  LeaveOut(record, base, version);
  record.Set(version.ToString(), std::move(patch));
  return Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write());
}

void InstalledPatches::ForgetOlderThan(const GameVersion& app) {
  PatchRecord record = ReadPatchRecord();
  if (std::ranges::none_of(record.Keys(), [&](const std::string& name) { return GameVersion::Parse(name) < app; }))
    return;
  LeaveOut(record, {}, app);
  Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write());
}

GameVersion InstalledPatches::WholeUpTo(const GameVersion& version) {
  return UpTo(version,
              [](const GameVersion& one, const InstalledPatch& patch) { return IsWhole(one.GetPatchFolder(), patch); });
}

GameVersion InstalledPatches::SoundUpTo(const GameVersion& version) {
  return UpTo(version, [](const GameVersion&, const InstalledPatch& patch) { return !patch.isDamaged; });
}

void InstalledPatches::FindDamage() {
  PatchRecord record = ReadPatchRecord();
  bool hasFound = false;
  for (auto [name, patch] : record) {
    if (patch.isDamaged || HasItsDigests(GameVersion::Parse(name).GetPatchFolder(), patch)) continue;
    Log::Warning("The update {} is damaged", name);
    patch.isDamaged = hasFound = true;
  }
  if (hasFound) Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write());
}
