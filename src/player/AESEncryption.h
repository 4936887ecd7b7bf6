#pragma once

namespace TamberUtils {

/// The cipher of everything that the game stores on the device. One text always gives the same cipher text, so entries
/// are found by their enciphered names. Damaged data throws.
class AESEncryption {
 public:
  PROPERTY static const std::string& Key();
  static std::string Encrypt(const std::string& data);
  static void EncryptInto(std::string& text, const std::string& data);  // in the room that the text has
  static std::string Decrypt(const std::string& data);
  static std::string Encrypt(const std::string& data, const std::string& key);
  static std::string Decrypt(const std::string& data, const std::string& key);
};

}  // namespace TamberUtils
