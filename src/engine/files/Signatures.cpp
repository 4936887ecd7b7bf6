#include "engine/files/Signatures.h"

#include <openssl/evp.h>
#include <openssl/pem.h>

#include "engine/files/Digests.h"

namespace engine {
namespace {

constexpr size_t KeySize = 32, SignatureSize = 64;

template <class T, auto Free>
using UniqueHandle = std::unique_ptr<T, decltype([](T* thing) { Free(thing); })>;
using Key = UniqueHandle<EVP_PKEY, EVP_PKEY_free>;
using Context = UniqueHandle<EVP_MD_CTX, EVP_MD_CTX_free>;
using Buffer = UniqueHandle<BIO, BIO_free>;

void RequireValidPrivateKey(bool fine) {
  if (!fine) throw std::runtime_error("the private key is no Ed25519 key");
}

Key ParsePrivateKey(const std::string& text) {
  Buffer buffer(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
  Key key(PEM_read_bio_PrivateKey(buffer.get(), nullptr, nullptr, nullptr));
  RequireValidPrivateKey(key && EVP_PKEY_get_id(key.get()) == EVP_PKEY_ED25519);
  return key;
}

Key ParsePublicKey(const std::string& digits) {
  uint8_t raw[KeySize];
  size_t size = 0;
  if (!OPENSSL_hexstr2buf_ex(raw, KeySize, &size, digits.c_str(), '\0') || size != KeySize) return nullptr;
  return Key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, raw, KeySize));
}

}  // namespace

bool Signatures::IsValid(const std::string& publicKey, std::span<const uint8_t> bytes,
                         std::span<const uint8_t> signature) {
  Key key = ParsePublicKey(publicKey);
  Context context(EVP_MD_CTX_new());
  return key && signature.size() == SignatureSize &&
         EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), signature.data(), signature.size(), bytes.data(), bytes.size()) == 1;
}

Bytes Signatures::Sign(const std::string& privateKey, std::span<const uint8_t> bytes) {
  Key key = ParsePrivateKey(privateKey);
  Context context(EVP_MD_CTX_new());
  Bytes signature(SignatureSize);
  size_t size = signature.size();
  RequireValidPrivateKey(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
                         EVP_DigestSign(context.get(), signature.data(), &size, bytes.data(), bytes.size()) == 1);
  return signature;
}

std::string Signatures::PublicKeyOf(const std::string& privateKey) {
  uint8_t raw[KeySize];
  size_t size = KeySize;
  RequireValidPrivateKey(EVP_PKEY_get_raw_public_key(ParsePrivateKey(privateKey).get(), raw, &size) == 1);
  return Digests::Hex(raw);
}

std::string Signatures::MakePrivateKey() {
  Key key(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"));
  Buffer buffer(BIO_new(BIO_s_mem()));
  RequireValidPrivateKey(key &&
                         PEM_write_bio_PrivateKey(buffer.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) == 1);
  char* text = nullptr;
  const long size = BIO_get_mem_data(buffer.get(), &text);
  return {text, static_cast<size_t>(size)};
}

}  // namespace engine
