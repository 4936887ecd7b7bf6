#pragma once

class DigestUtility {
 public:
  /// Returns the MD5 digest as 32 lower-case hexadecimal digits.
  static std::string MD5(const Bytes& content);
  /// Reads the file in pieces. May be called on any thread. Returns an empty string if the file can't be read.
  static std::string MD5OfFile(const std::string& path);
};
