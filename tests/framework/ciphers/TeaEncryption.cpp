#include "framework/ciphers/TeaEncryption.h"

#include <gtest/gtest.h>

namespace {

using namespace TamberUtils;

const Bytes Key{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};

Bytes Encrypt(const Bytes& plain) {
  TeaEncryptBuffer buffer;
  Bytes out(TeaEncryption::GetEncryptLength(static_cast<int>(plain.size())));
  int length = 0;
  TeaEncryption::Encrypt(buffer, plain, static_cast<int>(plain.size()), Key, out, length);
  EXPECT_EQ(length, static_cast<int>(out.size()));
  return out;
}

std::optional<Bytes> Decrypt(const Bytes& enciphered, int room = 100) {
  TeaDecryptBuffer buffer;
  Bytes out(100);
  if (!TeaEncryption::Decrypt(buffer, enciphered, static_cast<int>(enciphered.size()), Key, out, room)) return {};
  out.resize(room);
  return out;
}

TEST(TeaEncryption, DataOfEveryLengthSurvivesRoundTrip) {
  for (auto [length, frame] :
       std::vector<std::pair<int, int>>{{0, 16}, {6, 16}, {7, 24}, {13, 24}, {14, 24}, {15, 32}}) {
    EXPECT_EQ(TeaEncryption::GetEncryptLength(length), frame);
    Bytes plain(length, 0xA5);
    EXPECT_EQ(Decrypt(Encrypt(plain)), plain) << length;
  }
}

TEST(TeaEncryption, DecryptsDataOfOtherPrograms) {
  // Encrypted by another program, with random padding and salt.
  const Bytes foreign{0x6D, 0x25, 0xFD, 0xB6, 0xEF, 0xD5, 0xC8, 0x08, 0xAB, 0xAA, 0xE3, 0x67,
                      0x5B, 0x00, 0x39, 0x94, 0x57, 0x1D, 0x7D, 0x18, 0x17, 0x6E, 0x2A, 0x66};
  const std::string text = "garden!";
  EXPECT_EQ(Decrypt(foreign), Bytes(text.begin(), text.end()));
}

TEST(TeaEncryption, DecryptRejectsDamagedDataAndWrongKey) {
  Bytes good = Encrypt(Bytes(10, 1));
  Bytes changed = good;
  changed.back() ^= 1;
  for (const Bytes& bad : {Bytes(8), Bytes(20), Bytes(16, 3), changed}) EXPECT_FALSE(Decrypt(bad)) << bad.size();
  EXPECT_FALSE(Decrypt(good, 9));
  TeaEncryptBuffer buffer;
  Bytes small(8);
  int length;
  EXPECT_THROW(TeaEncryption::Encrypt(buffer, {}, 0, Key, small, length), std::out_of_range);

  TeaDecryptBuffer other;
  Bytes out(100);
  int room = 100, beyond = static_cast<int>(good.size()) + 8;
  EXPECT_THROW(TeaEncryption::Decrypt(other, good, beyond, Key, out, room), std::out_of_range);
}

}  // namespace
