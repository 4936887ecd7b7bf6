#include "engine/files/Ciphers.h"

#include <gtest/gtest.h>

#include "engine/files/Digests.h"
#include "engine/files/text/Base64.h"

namespace {

Bytes Hex(std::string_view text) {
  Bytes bytes;
  for (size_t at = 0; at < text.size(); at += 2)
    bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(at, 2)), nullptr, 16)));
  return bytes;
}
Bytes Of(std::string_view text) { return Bytes(text.begin(), text.end()); }

// Compares the first blocks with published test vectors. These ciphers also add a padding block, which the vectors
// don't have.
TEST(Ciphers, AgreeWithPublishedExamples) {
  Bytes key = Hex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
  Bytes plain = Hex("6bc1bee22e409f96e93d7e117393172a");
  auto check = [](const auto& cipher, const Bytes& text, std::string_view expected) {
    Bytes enciphered = cipher.Encrypt(text);
    EXPECT_EQ(Digests::Hex(enciphered).substr(0, expected.size()), expected);
    EXPECT_EQ(cipher.Encrypt(text), enciphered) << "the second call encrypts differently";
    EXPECT_GT(enciphered.size(), text.size());
    EXPECT_EQ(cipher.Decrypt(enciphered), text);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt(Bytes())), Bytes());
  };
  check(Aes(key), plain, "f3eed1bdb5d2a03c064b5a7e3db181f8");
  check(Aes(key, Hex("000102030405060708090a0b0c0d0e0f")), plain, "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
  check(Des(Hex("0123456789abcdef"), Hex("1234567890abcdef")), Of("Now is the time for all "),
        "e5c7cdde872bf27c43e934008c389c0f683788499a7c05f6");
  EXPECT_EQ(Digests::Hex(DeriveKey(Of("password"), Of("salt"), 4096, 20)), "4b007901b765489abead49d926f721d065a429c1");
}

TEST(Ciphers, InvalidDataAndKeysAreRefused) {
  Aes aes(Bytes(32, 1));
  Bytes enciphered = aes.Encrypt("a save");
  EXPECT_THROW(aes.Decrypt({}), CipherError);
  EXPECT_THROW(aes.Decrypt(std::span(enciphered).first(15)), CipherError);
  EXPECT_THROW(Aes(Bytes(32, 2)).Decrypt(enciphered), CipherError);
  EXPECT_EQ(aes.Decrypt(enciphered), Of("a save")) << "decryption failed after an earlier error";
  EXPECT_THROW(Aes(Bytes(16, 1)), CipherError);
  EXPECT_THROW(Des(Bytes(7), Bytes(8)), CipherError);
}

TEST(Digests, AgreeWithPublishedExamples) {
  EXPECT_EQ(Digests::Hex(Digests::Md5({})), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Digests::Hex(Digests::Sha256(Of("abc"))),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Digests::Crc32(Of("123456789")), 0xCBF43926u);
  EXPECT_EQ(Digests::Crc32(Of("6789"), Digests::Crc32(Of("12345"))), 0xCBF43926u);

  Md5Stream stream;
  for (int round = 0; round < 2; ++round) {
    stream.Add(Of("message "));
    stream.Add(Of("digest"));
    EXPECT_EQ(stream.DigestAndReset(), Digests::Md5(Of("message digest")));
  }
}

TEST(Base64, Base64RoundTripsAndRefusesInvalidText) {
  std::pair<const char*, const char*> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF", "+/8="}};
  for (auto [plain, text] : cases) {
    EXPECT_EQ(Base64::Encode(plain), text);
    EXPECT_EQ(Base64::Decode(text), Of(plain));
  }
  for (const char* text : {"Zg", "Zg=", "Zh==", "Z===", "====", "Zm9v\n", "Z=9v", "Zm-v", "Zg==Zg=="})
    EXPECT_THROW(Base64::Decode(text), std::invalid_argument) << text;
}

}  // namespace
