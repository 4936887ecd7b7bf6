#pragma once

/// AES encryption with a password. The functions for bytes use the password as it is, those for text use its SHA-256
/// digest. So data must be decrypted with the counterpart of the function that encrypted it. Functions without a
/// password parameter use the password that is built into the game. A wrong password or damaged data throws.
class EncryptUtility {
 public:
  static Bytes AES_Encrypt(const Bytes& bytesToBeEncrypted, const Bytes& passwordBytes);
  static Bytes AES_Decrypt(const Bytes& bytesToBeDecrypted, const Bytes& passwordBytes);
  static std::string EncryptText(const std::string& input, const std::string& password);
  static std::string DecryptText(const std::string& input, const std::string& password);

  /// Returns the default password for the encryption.
  static std::string GetRabbitHole();
  static Bytes GetKeyBytes();
  static Bytes AES_Encrypt(const Bytes& bytesToBeEncrypted);
  static Bytes AES_Decrypt(const Bytes& bytesToBeDecrypted);
  static std::string EncryptText(const std::string& input);
  static std::string DecryptText(const std::string& input);
};
