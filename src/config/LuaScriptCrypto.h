#pragma once

/// The cipher of the game's content: sheets, scripts and tests. Free on every thread. What it did not encipher is an
/// error.
class LuaScriptCrypto {
 public:
  static Bytes Decrypt(const Bytes& data);
  static Bytes Encrypt(const Bytes& data);
  /// Turns a text of the build's settings into key material.
  static std::string ConvertKey(const std::string& str, int offset);
  PROPERTY static Bytes keyCode();
  PROPERTY static Bytes IVCode();
};
