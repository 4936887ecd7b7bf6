#pragma once

class DigestUtility {
 public:
  /// 32 lower-case hexadecimal digits.
  static std::string MD5(const Bytes& content);
  /// In pieces, for any thread. Empty when it cannot be read.
  static std::string MD5OfFile(const std::string& path);
};
