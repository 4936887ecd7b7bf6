#include "player/cloud/SaveVersion.h"

#include "content/GameVersion.h"
#include "player/StoredValue.h"

namespace {

const TamberUtils::StoredValue<std::string> Noted{"UserInfo__GameVersion"};

}  // namespace

std::string SaveVersion::OfThisDevice() { return Noted.Read(); }

void SaveVersion::Note(const std::string& version) { Noted.Save(version); }

void SaveVersion::NoteThisOne() { Note(GameVersion::InitFromUserData().ToString()); }

bool SaveVersion::IsHeldHere(const std::string& version) {
  const GameVersion written = GameVersion::Parse(version);
  return written != GameVersion() && written <= GameVersion::InitFromUserData();
}
