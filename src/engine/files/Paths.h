#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The folders of the application, without a slash at their end.
struct Paths {
  static const std::string& Persistent();  // the player's own data, writable
  static const std::string& Streaming();   // shipped files, read-only
  static const std::string& Data();        // the installed package
  /// Where a shipped file lies: in the newest update that brings it, else in the package. Free on every thread.
  static std::string Shipped(const std::string& file);

  /// Before anything reads a file. An empty text leaves a folder where it is.
  static void Set(const std::string& persistent, const std::string& data = "");
  /// Folders laid out like the package: wherever one of its files is asked for or referred to, theirs come in its
  /// place. Each has a list "digests". The newest comes last.
  static void SetUpdates(std::vector<std::string> folders);
  static std::vector<std::string> Updates();
  /// Since it was last asked.
  static bool HaveUpdatesChanged();

  /// Where a file really lies: the package's inner folder can be written as "!assets/".
  static std::string Resolve(std::string_view path);
  /// Inside the package nothing can be written.
  static bool Writable(std::string_view path);
};

}  // namespace engine
