#include "config/LuaScriptCrypto.h"

#include "Settings.h"
#include "engine/files/Ciphers.h"
#include "engine/files/text/Text.h"

namespace {

Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

const Des& Cipher() {
  auto convert = [](const Bytes& code, int offset) {
    return BytesOf(LuaScriptCrypto::ConvertKey(DecodeUtf8(code), offset));
  };
  static const Des cipher(convert(LuaScriptCrypto::keyCode(), settings::ContentKeyOffset),
                          convert(LuaScriptCrypto::IVCode(), settings::ContentStartOffset));
  return cipher;
}

}  // namespace

Bytes LuaScriptCrypto::Decrypt(const Bytes& data) { return Cipher().Decrypt(data); }
Bytes LuaScriptCrypto::Encrypt(const Bytes& data) { return Cipher().Encrypt(data); }

std::string LuaScriptCrypto::ConvertKey(const std::string& str, int offset) {
  std::string key;
  for (size_t at = 0; at < str.size();) {
    auto shifted = static_cast<char16_t>(NextCharacter(str, at) - offset);
    std::string letter;
    AppendCharacter(letter, shifted);
    key += shifted >= 'A' && shifted <= 'Z' ? ToLower(letter) : ToUpper(letter);
  }
  return key;
}

Bytes LuaScriptCrypto::keyCode() { return BytesOf(settings::ContentKey); }
Bytes LuaScriptCrypto::IVCode() { return BytesOf(settings::ContentStart); }
