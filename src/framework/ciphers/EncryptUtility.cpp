/*
 * Encrypts and decrypts with AES under a key derived from a password. The text functions wrap
 * those for bytes: they hash the password, encrypt, and encode the result as Base64, or undo this
 * in reverse order. The overloads without a password pass on the built-in one.
 */
#include "framework/ciphers/EncryptUtility.h"

#include "Settings.h"
#include "engine/files/Ciphers.h"
#include "engine/files/Digests.h"
#include "engine/files/text/Base64.h"
#include "engine/files/text/Text.h"

namespace {

Bytes ToBytes(std::string_view text) { return Bytes(text.begin(), text.end()); }

// Derives 48 bytes: the first 32 are the key, the last 16 the start block. Both follow from the
// password and the salt alone, so decryption can rebuild them. Changing the salt, the rounds or
// the lengths makes existing data unreadable.
Aes CipherOf(const Bytes& password) {
  constexpr int Rounds = 1000, KeyLength = 32, StartLength = 16;
  Bytes derived = DeriveKey(password, ToBytes(settings::TextSalt), Rounds, KeyLength + StartLength);
  std::span<const uint8_t> all = derived;
  return Aes(all.first(KeyLength), all.last(StartLength));
}

}  // namespace

Bytes EncryptUtility::AES_Encrypt(const Bytes& bytesToBeEncrypted, const Bytes& passwordBytes) {
  return CipherOf(passwordBytes).Encrypt(bytesToBeEncrypted);
}

Bytes EncryptUtility::AES_Decrypt(const Bytes& bytesToBeDecrypted, const Bytes& passwordBytes) {
  return CipherOf(passwordBytes).Decrypt(bytesToBeDecrypted);
}

std::string EncryptUtility::EncryptText(const std::string& input, const std::string& password) {
  return Base64::Encode(AES_Encrypt(ToBytes(input), Digests::Sha256(ToBytes(password))));
}

std::string EncryptUtility::DecryptText(const std::string& input, const std::string& password) {
  return DecodeUtf8(AES_Decrypt(Base64::Decode(input), Digests::Sha256(ToBytes(password))));
}

std::string EncryptUtility::GetRabbitHole() { return settings::TextPassword; }

// These are the password's own bytes, not the final AES key, which CipherOf() derives from them.
Bytes EncryptUtility::GetKeyBytes() { return ToBytes(GetRabbitHole()); }

Bytes EncryptUtility::AES_Encrypt(const Bytes& bytesToBeEncrypted) {
  return AES_Encrypt(bytesToBeEncrypted, GetKeyBytes());
}

Bytes EncryptUtility::AES_Decrypt(const Bytes& bytesToBeDecrypted) {
  return AES_Decrypt(bytesToBeDecrypted, GetKeyBytes());
}

std::string EncryptUtility::EncryptText(const std::string& input) { return EncryptText(input, GetRabbitHole()); }

std::string EncryptUtility::DecryptText(const std::string& input) { return DecryptText(input, GetRabbitHole()); }
