#include "engine/files/Digests.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace engine {
namespace {

Bytes Digest(const EVP_MD* kind, std::span<const uint8_t> bytes) {
  Bytes digest(EVP_MD_get_size(kind));
  if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, kind, nullptr))
    throw std::runtime_error("a digest failed");
  return digest;
}

}  // namespace

Bytes Digests::Md5(std::span<const uint8_t> bytes) { return Digest(EVP_md5(), bytes); }
Bytes Digests::Sha256(std::span<const uint8_t> bytes) { return Digest(EVP_sha256(), bytes); }
uint32_t Digests::Crc32(std::span<const uint8_t> bytes, uint32_t previousCrc) {
  return static_cast<uint32_t>(crc32_z(previousCrc, bytes.data(), bytes.size()));
}

std::string Digests::Hex(std::span<const uint8_t> bytes) {
  constexpr char Digits[] = "0123456789abcdef";
  std::string text;
  for (uint8_t byte : bytes) {
    text += Digits[byte >> 4];
    text += Digits[byte & 15];
  }
  return text;
}

struct Md5Stream::State {
  EVP_MD_CTX* context = EVP_MD_CTX_new();
  ~State() { EVP_MD_CTX_free(context); }
  void Check(int success) const {
    if (!success) throw std::runtime_error("a digest failed");
  }
};

Md5Stream::Md5Stream() : _state(std::make_unique<State>()) {
  _state->Check(EVP_DigestInit_ex(_state->context, EVP_md5(), nullptr));
}
Md5Stream::~Md5Stream() = default;

void Md5Stream::Add(std::span<const uint8_t> bytes) {
  _state->Check(EVP_DigestUpdate(_state->context, bytes.data(), bytes.size()));
}

Bytes Md5Stream::DigestAndReset() {
  Bytes digest(16);
  _state->Check(EVP_DigestFinal_ex(_state->context, digest.data(), nullptr));
  _state->Check(EVP_DigestInit_ex(_state->context, EVP_md5(), nullptr));
  return digest;
}

}  // namespace engine
