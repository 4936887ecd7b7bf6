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

std::vector<std::string> DamagedFiles(const std::string& folder, const InstalledPatch& patch) {
  std::vector<std::string> damaged = patch.digests.Keys();
  std::erase_if(damaged, [&](const std::string& name) {
    return DigestUtility::MD5OfFile(folder + "/" + name) == patch.digests.Get(name);
  });
  return damaged;
}

/// Nobody compares these when he reads them, as all others are. Without them the package's serve.
bool IsReadUnchecked(const std::string& name) { return name.starts_with("assets/"); }

/// Of the folder and of those in it.
std::vector<std::string> FilesBelow(const std::string& folder, const std::string& inside = "") {
  std::vector<std::string> files;
  for (const std::string& name : Files::List(folder)) files.push_back(inside + name);
  for (const std::string& name : Files::ListFolders(folder))
    std::ranges::move(FilesBelow(folder + "/" + name, inside + name + "/"), std::back_inserter(files));
  return files;
}

/// The updates that lead to this version, the newest first; none when the record does not tell all of them.
std::vector<GameVersion> WayTo(const GameVersion& version, const PatchRecord& record) {
  const GameVersion app = GameVersion::ProjectVersion();
  std::vector<GameVersion> way;
  for (GameVersion one = version, base; one > app; one = base) {
    base = GameVersion::Parse(record.Get(one.ToString()).base);
    if (!record.Has(one.ToString()) || base >= one) return {};
    way.push_back(one);
  }
  return way;
}

/// Nobody can tell what an update without a record has lost.
template <class Counts>
GameVersion UpTo(const GameVersion& version, Counts counts) {
  const PatchRecord record = ReadPatchRecord();
  const std::vector<GameVersion> way = WayTo(version, record);
  GameVersion reached = way.empty() ? GameVersion::ProjectVersion() : version;
  for (const GameVersion& one : way) {
    const InstalledPatch patch = record.Get(one.ToString());
    if (counts(one, patch)) continue;
    Log::Warning("The update {} is not as it was any more", one.ToString());
    reached = GameVersion::Parse(patch.base);
  }
  return reached;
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
  record.Set(version.ToString(), std::move(patch));
  return Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write());
}

void InstalledPatches::KeepWayTo(const GameVersion& version) {
  PatchRecord record = ReadPatchRecord();
  const std::vector<GameVersion> way = WayTo(version, record);
  const auto isLeftOut = [&](const std::string& name) {
    const GameVersion one = GameVersion::Parse(name);
    const bool isUpdate = name.starts_with(one.ToString()) && GameVersion() < one && one < version;
    return isUpdate && (name != one.ToString() || std::ranges::count(way, one) == 0);
  };
  for (const std::string& folder : Files::ListFolders(Paths::Persistent()))
    if (isLeftOut(folder)) Files::DeleteFolder(Paths::Persistent() + "/" + folder);
  const std::vector<std::string> recorded = record.Keys();
  if (std::ranges::none_of(recorded, isLeftOut)) return;
  for (const std::string& name : recorded)
    if (isLeftOut(name)) record.Remove(name);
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
  std::vector<std::string> useless;
  bool hasFound = false;
  for (auto [name, patch] : record) {
    if (patch.isDamaged) continue;
    const std::string folder = GameVersion::Parse(name).GetPatchFolder();
    const std::vector<std::string> damaged = DamagedFiles(folder, patch);
    if (damaged.empty()) continue;
    Log::Warning("The update {} is damaged", name);
    patch.isDamaged = hasFound = true;
    for (const std::string& file : damaged) {
      if (!IsReadUnchecked(file)) continue;
      patch.files.Remove(file);
      useless.push_back(folder + "/" + file);
    }
  }
  if (!hasFound || !Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write())) return;
  for (const std::string& file : useless) Files::Delete(file);
}
