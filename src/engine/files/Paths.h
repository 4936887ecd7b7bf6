#pragma once
#include <string>
#include <string_view>

namespace engine {

/// The folders of the application, without a slash at their end.
struct Paths {
  static const std::string& Persistent();  // the player's own data, writable
  static const std::string& Streaming();   // shipped files, read-only
  static const std::string& Data();        // the installed package

  /// Before anything reads a file. An empty text leaves a folder where it is.
  static void Set(const std::string& persistent, const std::string& data = "");

  /// Where a file really lies: the package's inner folder can be written as "!assets/".
  static std::string Resolve(std::string_view path);
  /// Inside the package nothing can be written.
  static bool Writable(std::string_view path);
};

}  // namespace engine
