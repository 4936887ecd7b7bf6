#pragma once

class DigestUtility {
 public:
  /// 32 lower-case hexadecimal digits.
  static std::string MD5(const Bytes& content);
};
