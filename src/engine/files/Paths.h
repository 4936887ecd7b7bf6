#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The folders of the application. Their paths don't end with a slash.
struct Paths {
  static const std::string& Persistent();           // the player's data, writable
  static const std::string& PackageAssetsFolder();  // the package's folder "assets", read-only
  static const std::string& PackageFolder();        // the installed package, read-only
  /// Returns the path of a shipped file: in the newest update that contains it, or else in the package. Thread-safe.
  static std::string ShippedPath(const std::string& file);

  /// Call this before any file is read. An empty path leaves that folder unchanged.
  static void Set(const std::string& persistent, const std::string& package = "");
  /// Sets the folders of downloaded updates, the newest last. They have the same layout as the package, and their files
  /// replace the package's files. The file "digests" in each of them lists the MD5 of its files.
  static void SetUpdates(std::vector<std::string> folders);
  /// Returns the folders that SetUpdates() has set, the newest last.
  static std::vector<std::string> Updates();
  /// Returns true if SetUpdates() was called since the last call of this function.
  static bool ConsumeUpdatesChanged();

  /// Returns the path on the disk. The package's folder "assets" can be written as "!assets": "package!assets/a.png"
  /// becomes "package/assets/a.png".
  static std::string Resolve(std::string_view path);
  /// Returns true if the file can be written. Everything in the package is read-only.
  static bool Writable(std::string_view path);
};

}  // namespace engine
