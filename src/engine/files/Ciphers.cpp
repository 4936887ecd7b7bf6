#include "engine/files/Ciphers.h"

// The functions of des.h are deprecated, but the newer interface has DES only in OpenSSL's legacy module, which some
// devices lack. Triple DES would give the same results, but takes three times as long.
#include <openssl/des.h>
#include <openssl/evp.h>

namespace engine {
namespace {

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

Context NewCipherContext() {
  Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  if (!context) throw std::bad_alloc();
  return context;
}

constexpr size_t Block = 8;  // block size of DES in bytes

}  // namespace

struct BlockCipher::State {
  /// Each call works on a copy of `keyed`, so that several threads can use the same expanded key. One copy is cached in
  /// `idle` for the next call.
  struct Way {
    Context keyed = NewCipherContext();
    std::atomic<EVP_CIPHER_CTX*> idle = nullptr;

    ~Way() { EVP_CIPHER_CTX_free(idle); }

    Context Take() {
      Context context(idle.exchange(nullptr), &EVP_CIPHER_CTX_free);
      if (context && EVP_CipherInit_ex2(context.get(), nullptr, nullptr, nullptr, -1, nullptr)) return context;
      context = NewCipherContext();
      if (!EVP_CIPHER_CTX_copy(context.get(), keyed.get())) throw std::bad_alloc();
      return context;
    }

    /// Replaces the content of `to` with the result.
    void Run(std::span<const uint8_t> bytes, Bytes& to) {
      if (bytes.size() > INT_MAX - EVP_MAX_BLOCK_LENGTH) throw CipherError("too much at once for a cipher");
      Context context = Take();
      int length = 0, rest = 0;
      to.resize(bytes.size() + EVP_MAX_BLOCK_LENGTH);
      bool done = EVP_CipherUpdate(context.get(), to.data(), &length, bytes.data(), static_cast<int>(bytes.size())) &&
                  EVP_CipherFinal_ex(context.get(), to.data() + length, &rest);
      if (!done) throw CipherError("this key did not encipher these bytes");
      to.resize(length + rest);
      EVP_CIPHER_CTX_free(idle.exchange(context.release()));
    }
  };
  Way encrypt, decrypt;
};

BlockCipher::BlockCipher(const char* name, std::span<const uint8_t> key, std::span<const uint8_t> start)
    : _state(std::make_unique<State>()) {
  std::unique_ptr<EVP_CIPHER, decltype(&EVP_CIPHER_free)> kind(EVP_CIPHER_fetch(nullptr, name, nullptr),
                                                               &EVP_CIPHER_free);
  if (!kind) throw CipherError(std::string("no cipher ") + name);
  if (static_cast<int>(key.size()) != EVP_CIPHER_get_key_length(kind.get()) ||
      static_cast<int>(start.size()) != EVP_CIPHER_get_iv_length(kind.get()))
    throw CipherError("a key or start of the wrong length");
  if (!EVP_CipherInit_ex2(_state->encrypt.keyed.get(), kind.get(), key.data(), start.data(), 1, nullptr) ||
      !EVP_CipherInit_ex2(_state->decrypt.keyed.get(), kind.get(), key.data(), start.data(), 0, nullptr))
    throw CipherError("this key cannot be used");
}
BlockCipher::BlockCipher(BlockCipher&& other) = default;
BlockCipher::~BlockCipher() = default;

Bytes BlockCipher::Encrypt(std::span<const uint8_t> plain) const {
  Bytes enciphered;
  _state->encrypt.Run(plain, enciphered);
  return enciphered;
}
Bytes BlockCipher::Encrypt(std::string_view plain) const {
  Bytes enciphered;
  Encrypt(plain, enciphered);
  return enciphered;
}
void BlockCipher::Encrypt(std::string_view plain, Bytes& to) const {
  _state->encrypt.Run(std::span(reinterpret_cast<const uint8_t*>(plain.data()), plain.size()), to);
}
Bytes BlockCipher::Decrypt(std::span<const uint8_t> enciphered) const {
  Bytes plain;
  _state->decrypt.Run(enciphered, plain);
  return plain;
}

Aes::Aes(std::span<const uint8_t> key) : BlockCipher("AES-256-ECB", key, {}) {}
Aes::Aes(std::span<const uint8_t> key, std::span<const uint8_t> start) : BlockCipher("AES-256-CBC", key, start) {}

struct Des::State {
  DES_key_schedule key;
  DES_cblock start;

  void Run(std::span<const uint8_t> from, uint8_t* to, int direction) const {
    State chain = *this;
    DES_ncbc_encrypt(from.data(), to, std::ssize(from), &chain.key, &chain.start, direction);
  }
};

Des::Des(std::span<const uint8_t> key, std::span<const uint8_t> start) {
  if (key.size() != Block || start.size() != Block) throw CipherError("key and start of DES have 8 bytes each");
  auto state = std::make_unique<State>();
  DES_cblock block;
  std::copy(key.begin(), key.end(), block);
  DES_set_key_unchecked(&block, &state->key);
  std::copy(start.begin(), start.end(), state->start);
  _state = std::move(state);
}
Des::~Des() = default;

Bytes Des::Encrypt(std::span<const uint8_t> plain) const {
  size_t padding = Block - plain.size() % Block;
  Bytes bytes(plain.begin(), plain.end());
  bytes.resize(plain.size() + padding, static_cast<uint8_t>(padding));
  _state->Run(bytes, bytes.data(), DES_ENCRYPT);
  return bytes;
}

Bytes Des::Decrypt(std::span<const uint8_t> enciphered) const {
  if (enciphered.empty() || enciphered.size() % Block != 0) throw CipherError("no whole blocks of DES");
  Bytes bytes(enciphered.size());
  _state->Run(enciphered, bytes.data(), DES_DECRYPT);
  uint8_t padding = bytes.back();
  bool whole = padding >= 1 && padding <= Block &&
               std::all_of(bytes.end() - padding, bytes.end(), [=](uint8_t byte) { return byte == padding; });
  if (!whole) throw CipherError("this key did not encipher these bytes");
  bytes.resize(bytes.size() - padding);
  return bytes;
}

Bytes DeriveKey(std::span<const uint8_t> password, std::span<const uint8_t> salt, int rounds, int length) {
  Bytes key(length);
  if (!PKCS5_PBKDF2_HMAC_SHA1(reinterpret_cast<const char*>(password.data()), static_cast<int>(password.size()),
                              salt.data(), static_cast<int>(salt.size()), rounds, length, key.data()))
    throw CipherError("no key could be derived");
  return key;
}

}  // namespace engine
