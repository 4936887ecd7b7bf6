#include "content/updates/InstalledPatches.h"

#include "engine/files/Paths.h"
#include "engine/files/text/JsonFile.h"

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
  for (const std::string& name : Files::List(folder)) patch.files.Set(name, Files::Size(folder + "/" + name));
  PatchRecord record = ReadPatchRecord();
  LeaveOut(record, base, version);
  record.Set(version.ToString(), std::move(patch));
  return Files::WriteTextToDisk(PatchRecordFile(), ToJson(record).Write());
}

/// Nobody can tell what an update without a record has lost.
GameVersion InstalledPatches::WholeUpTo(const GameVersion& version) {
  const GameVersion app = GameVersion::ProjectVersion();
  const PatchRecord record = ReadPatchRecord();
  for (GameVersion one = version, base; one > app; one = base) {
    base = GameVersion::Parse(record.Get(one.ToString()).base);
    if (!record.Has(one.ToString()) || base >= one) return app;
  }
  GameVersion whole = version;
  for (const auto& [name, patch] : record) {
    const GameVersion one = GameVersion::Parse(name);
    if (one <= app || one > version || IsWhole(one.GetPatchFolder(), patch)) continue;
    Log::Warning("The update {} is not whole any more", name);
    whole = std::min(whole, GameVersion::Parse(patch.base));
  }
  return whole;
}
