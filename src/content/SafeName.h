#pragma once

/// Checks file names from downloaded lists before they are appended to a local folder.
struct SafeName {
  /// Returns true if a file of this name is always inside the folder that the name is appended to. Otherwise logs an
  /// error, which names `listForLog` as the source.
  static bool StaysInFolder(const std::string& name, const std::string& listForLog);
};
