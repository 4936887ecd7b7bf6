#include "framework/ciphers/EncryptUtility.h"

#include <gtest/gtest.h>

#include "framework/StringUtil.h"
#include "framework/ciphers/DigestUtility.h"

namespace {

Bytes ToBytes(const std::string& text) { return Bytes(text.begin(), text.end()); }

TEST(EncryptUtility, EncryptedTextDecryptsOnlyWithSameKey) {
  const std::string text = "باغ مخفی";
  for (const std::string& plain : {std::string(), text}) {
    EXPECT_EQ(EncryptUtility::DecryptText(EncryptUtility::EncryptText(plain, "key"), "key"), plain);
    EXPECT_EQ(EncryptUtility::DecryptText(EncryptUtility::EncryptText(plain)), plain);
    EXPECT_EQ(EncryptUtility::AES_Decrypt(EncryptUtility::AES_Encrypt(ToBytes(plain))), ToBytes(plain));
  }
  EXPECT_EQ(EncryptUtility::EncryptText("").size(), 24u);
  EXPECT_EQ(EncryptUtility::AES_Encrypt(Bytes(16)).size(), 32u);
  EXPECT_ANY_THROW(EncryptUtility::DecryptText(EncryptUtility::EncryptText(text, "key"), "kez"));
  EXPECT_ANY_THROW(EncryptUtility::DecryptText("no Base64", "key"));
}

/// Texts that were encrypted by earlier builds must stay readable.
TEST(EncryptUtility, ReadsWhatEarlierBuildsWrote) {
  EXPECT_EQ(EncryptUtility::DecryptText("uxpGeib/KZ885A0APwfV+g=="), "garden");
  EXPECT_EQ(EncryptUtility::DecryptText("NlXvhJH9JoVgFWxjC7mEIA==", "key"), "garden");
}

TEST(DigestUtility, Md5IsLowerCaseHex) { EXPECT_EQ(DigestUtility::MD5({}), "d41d8cd98f00b204e9800998ecf8427e"); }

TEST(StringUtil, TextSurvivesBase64RoundTrip) {
  EXPECT_EQ(StringUtil::Base64ToCommonString(StringUtil::ToBase64String("چای")), "چای");
  EXPECT_EQ(StringUtil::Base64ToCommonString("*"), "");
  EXPECT_EQ(StringUtil::Base64ToCommonString(""), "");
}

}  // namespace
