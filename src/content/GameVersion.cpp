#include "content/GameVersion.h"

#include "content/HotUpdateConstant.h"
#include "content/updates/InstalledPatches.h"
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"
#include "framework/SimpleSingleton.h"

namespace {

/// Caches the version, because every report and every request contains it.
struct CachedVersion : SimpleSingleton<CachedVersion> {
  std::string file, app;  // `effective` was calculated from this version file and this app version
  std::optional<GameVersion> effective;
  std::optional<GameVersion> ofThisRun;
};

}  // namespace

GameVersion::GameVersion(int mainVersion, int minorVersion, int updateVersion)
    : MainVersion(mainVersion), MinorVersion(minorVersion), UpdateVersion(updateVersion) {}

GameVersion GameVersion::Parse(const std::string& str) {
  static const Pattern Three(R"((\d+).(\d+).(\d+))"), Two(R"((\d+).(\d+))");  // the dots match any separator
  auto number = [](const std::string& digits) { return TryParse<int>(digits).value_or(0); };
  if (auto found = Three.Find(str)) return {number(found->Group(1)), number(found->Group(2)), number(found->Group(3))};
  if (auto found = Two.Find(str)) return {number(found->Group(1)), number(found->Group(2)), 0};
  return {};
}

GameVersion GameVersion::InitFromUserData() {
  CachedVersion& known = *CachedVersion::Instance();
  if (known.ofThisRun) return *known.ofThisRun;
  const std::string file = HotUpdateConstant::VERSION_FILE_PATH();
  if (!known.effective || known.file != file || known.app != Device::Facts().AppVersion) {
    known.file = file;
    known.app = Device::Facts().AppVersion;
    known.effective =
        std::max(AppVersionWithoutPatches(),
                 InstalledPatches::LastVersionWithReadablePatches(Parse(Files::ReadText(file).value_or(""))));
  }
  return *known.effective;
}

void GameVersion::SetForThisRun(std::optional<GameVersion> version) { CachedVersion::Instance()->ofThisRun = version; }

void GameVersion::ClearCache() { CachedVersion::Instance()->effective.reset(); }

GameVersion GameVersion::AppVersionWithoutPatches() { return Parse(Device::Facts().AppVersion); }

void GameVersion::Save() const {
  ClearCache();
  const std::string file = HotUpdateConstant::VERSION_FILE_PATH();
  if (Files::ReadText(file) != ToString()) Files::WriteTextAndSync(file, ToString());
}

std::string GameVersion::GetPatchFolder() const { return Paths::Persistent() + "/" + ToString(); }

std::string GameVersion::ToString() const { return Format("{0}.{1}.{2}", MainVersion, MinorVersion, UpdateVersion); }

bool GameVersion::IsSameRelease(const GameVersion& other) const {
  return MainVersion == other.MainVersion && MinorVersion == other.MinorVersion;
}

int GameVersion::GetHashCode() const { return MainVersion * 10000 + MinorVersion * 100 + UpdateVersion; }

bool GameVersion::Equals(const std::optional<GameVersion>& other) const { return other == *this; }

bool GameVersion::IsEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b) { return a == b; }

bool GameVersion::IsNotEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b) {
  return a != b;
}
