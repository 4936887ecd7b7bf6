#pragma once

/// Encrypts and decrypts the game's content: config sheets, scripts and tests. Can be used by any thread. Decrypt()
/// throws if the data wasn't encrypted with Encrypt().
class LuaScriptCrypto {
 public:
  static Bytes Decrypt(const Bytes& data);
  static Bytes Encrypt(const Bytes& data);
  /// Converts a text of the build settings to a key: shifts each character by `offset` and swaps upper and lower case.
  static std::string ConvertKey(const std::string& str, int offset);
  PROPERTY static Bytes keyCode();
  PROPERTY static Bytes IVCode();
};
