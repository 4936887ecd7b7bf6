#include "engine/devices/Receipts.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

#include "StoreKey.h"
#include "engine/files/text/Base64.h"

namespace engine {
namespace {

template <class T, auto Free>
using UniqueHandle = std::unique_ptr<T, decltype([](T* thing) { Free(thing); })>;
using OwnedKey = UniqueHandle<EVP_PKEY, EVP_PKEY_free>;
using Context = UniqueHandle<EVP_MD_CTX, EVP_MD_CTX_free>;
using Buffer = UniqueHandle<BIO, BIO_free>;

/// Returns nullopt if the text is not Base64.
std::optional<Bytes> DecodeBase64(const std::string& text) {
  try {
    return Base64::Decode(text);
  } catch (const std::invalid_argument&) {
    return std::nullopt;
  }
}

OwnedKey ParsePublicKey(const std::string& text) {
  std::optional<Bytes> bytes = DecodeBase64(text);
  if (!bytes) return nullptr;
  const uint8_t* at = bytes->data();
  return OwnedKey(d2i_PUBKEY(nullptr, &at, static_cast<long>(bytes->size())));
}

const uint8_t* Raw(const std::string& text) { return reinterpret_cast<const uint8_t*>(text.data()); }

}  // namespace

bool Receipts::IsValid(const std::string& publicKey, const std::string& receipt, const std::string& signature) {
  const OwnedKey key = ParsePublicKey(publicKey);
  const std::optional<Bytes> bytes = DecodeBase64(signature);
  const Context context(EVP_MD_CTX_new());
  return key && bytes && !bytes->empty() &&
         EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha1(), nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), bytes->data(), bytes->size(), Raw(receipt), receipt.size()) == 1;
}

std::string Receipts::Sign(const std::string& receipt) {
  const std::string_view pem = settings::StandInStoreKey;
  const Buffer buffer(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
  const OwnedKey key(PEM_read_bio_PrivateKey(buffer.get(), nullptr, nullptr, nullptr));
  if (!key) return "";
  const Context context(EVP_MD_CTX_new());
  Bytes signature(static_cast<size_t>(EVP_PKEY_get_size(key.get())));
  size_t size = signature.size();
  if (EVP_DigestSignInit(context.get(), nullptr, EVP_sha1(), nullptr, key.get()) != 1 ||
      EVP_DigestSign(context.get(), signature.data(), &size, Raw(receipt), receipt.size()) != 1)
    return "";
  return Base64::Encode(std::span(signature).first(size));
}

}  // namespace engine
