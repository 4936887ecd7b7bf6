#pragma once

/// AES under a password. The byte forms take the password as it stands, the text forms its digest, so each must be
/// undone by its own counterpart. Without a password the build's own serves. A wrong password or damaged data throws.
class EncryptUtility {
 public:
  static Bytes AES_Encrypt(const Bytes& bytesToBeEncrypted, const Bytes& passwordBytes);
  static Bytes AES_Decrypt(const Bytes& bytesToBeDecrypted, const Bytes& passwordBytes);
  static std::string EncryptText(const std::string& input, const std::string& password);
  static std::string DecryptText(const std::string& input, const std::string& password);

  static std::string GetRabbitHole();
  static Bytes GetKeyBytes();
  static Bytes AES_Encrypt(const Bytes& bytesToBeEncrypted);
  static Bytes AES_Decrypt(const Bytes& bytesToBeDecrypted);
  static std::string EncryptText(const std::string& input);
  static std::string DecryptText(const std::string& input);
};
