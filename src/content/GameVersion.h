#pragma once

/// Three numbers, a.b.c. The one in force is the newer of the build's own and the one that content updates have
/// recorded on the device.
class GameVersion {
 public:
  GameVersion() = default;
  GameVersion(int mainVersion, int minorVersion, int updateVersion);
  /// The first version in the text; 0.0.0 when there is none.
  static GameVersion Parse(const std::string& str);
  static const GameVersion& InitFromUserData();
  /// The version that the package was built as.
  static const GameVersion& ProjectVersion();
  /// Records it on the device.
  void Save() const;
  std::string GetPatchFolder() const;
  std::string ToString() const;
  int GetHashCode() const;
  auto operator<=>(const GameVersion& other) const = default;

  int MainVersion = 0;
  int MinorVersion = 0;
  int UpdateVersion = 0;
};
