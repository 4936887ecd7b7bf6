#include "config/LuaScriptCrypto.h"

#include "engine/files/Ciphers.h"

namespace {

TEST(LuaScriptCryptoTest, EncryptedBytesDecryptToOriginal) {
  for (size_t size : {0, 1, 7, 8, 1000}) {
    Bytes plain(size, 'x'), enciphered = LuaScriptCrypto::Encrypt(plain);
    EXPECT_EQ(enciphered.size(), size / 8 * 8 + 8);
    EXPECT_EQ(LuaScriptCrypto::Decrypt(enciphered), plain);
  }
  for (const Bytes& foreign : {Bytes(7, 1), Bytes(8, 1), Bytes()})
    EXPECT_THROW(LuaScriptCrypto::Decrypt(foreign), CipherError);
}

TEST(LuaScriptCryptoTest, KeyTextIsShiftedAndCaseSwapped) {
  EXPECT_EQ(LuaScriptCrypto::ConvertKey("bcD4[", 1), "ABc3z");
  EXPECT_EQ(LuaScriptCrypto::ConvertKey("a", 'a' + 1), "\xEF\xBF\xBF")
      << "the character did not wrap around at 16 bits";
}

}  // namespace
