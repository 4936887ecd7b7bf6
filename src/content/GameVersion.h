#pragma once

/// Three numbers, a.b.c. "No version" is an empty std::optional, which compares with a version as it should.
class GameVersion {
 public:
  GameVersion() = default;
  GameVersion(int mainVersion, int minorVersion, int updateVersion);
  /// The first version in the text; 0.0.0 when there is none.
  static GameVersion Parse(const std::string& str);
  /// The one in force: the newer of the build's own and the one that the content updates on the device lead to.
  static GameVersion InitFromUserData();
  /// Of what this run plays, whatever is recorded meanwhile. None for what is recorded.
  static void SetInForce(std::optional<GameVersion> version);
  /// The updates on the device are others now.
  static void ReadAnew();
  /// The version that the package was built as.
  static GameVersion ProjectVersion();
  /// Records it on the device.
  void Save() const;
  std::string GetPatchFolder() const;
  std::string ToString() const;
  /// The third number counts the updates of a release, which bring no new program.
  bool IsOfOneRelease(const GameVersion& other) const;
  int GetHashCode() const;
  auto operator<=>(const GameVersion& other) const = default;
  bool Equals(const std::optional<GameVersion>& other) const;
  static bool IsEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b);
  static bool IsNotEqual(const std::optional<GameVersion>& a, const std::optional<GameVersion>& b);

  int MainVersion = 0;
  int MinorVersion = 0;
  int UpdateVersion = 0;
};
