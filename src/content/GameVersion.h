#pragma once

/// A version number with three parts, such as 1.4.2. "No version" is an empty std::optional, which can be compared with
/// a GameVersion.
class GameVersion {
 public:
  GameVersion() = default;
  GameVersion(int mainVersion, int minorVersion, int updateVersion);
  /// Returns the first version in the text, or 0.0.0 if there is none.
  static GameVersion Parse(const std::string& str);
  /// Returns the version of the content that the game uses. This is the version of the newest installed patch, or of
  /// the app itself if the app is newer.
  static GameVersion InitFromUserData();
  /// Makes InitFromUserData() return this version until the game is closed, even if patches are installed in the
  /// meantime. If `version` is nullopt, InitFromUserData() returns the installed version again.
  static void SetForThisRun(std::optional<GameVersion> version);
  /// Must be called when the installed patches have changed.
  static void ClearCache();
  /// Returns the version of the app itself, without patches.
  static GameVersion AppVersionWithoutPatches();
  /// Stores this version on the device.
  void Save() const;
  std::string GetPatchFolder() const;
  std::string ToString() const;
  /// Returns true if both versions belong to the same release of the app. The third number counts the patches of a
  /// release.
  bool IsSameRelease(const GameVersion& other) const;
  int GetHashCode() const;
  auto operator<=>(const GameVersion& other) const = default;
  bool Equals(const std::optional<GameVersion>& other) const;
  static bool IsEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b);
  static bool IsNotEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b);

  int MainVersion = 0;
  int MinorVersion = 0;
  int UpdateVersion = 0;
};
