#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/core/Values.h"

namespace engine {

/// Thrown if the key has the wrong length, or if the data was not encrypted with this key.
class CipherError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A block cipher with PKCS #7 padding. Thread-safe. The constructor expands the key, so reuse the object for many
/// short texts.
class BlockCipher {
 public:
  ~BlockCipher();
  BlockCipher(BlockCipher&& other);
  Bytes Encrypt(std::span<const uint8_t> plain) const;
  Bytes Encrypt(std::string_view plain) const;
  void Encrypt(std::string_view plain, Bytes& to) const;  // reuses the memory of `to`
  /// Throws CipherError if the padding is invalid, for example because the key is wrong.
  Bytes Decrypt(std::span<const uint8_t> enciphered) const;

 protected:
  BlockCipher(const char* name, std::span<const uint8_t> key, std::span<const uint8_t> start);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

/// AES-256: the key has 32 bytes.
class Aes : public BlockCipher {
 public:
  explicit Aes(std::span<const uint8_t> key);                         // ECB mode
  Aes(std::span<const uint8_t> key, std::span<const uint8_t> start);  // CBC mode; `start` is the IV (16 bytes)
};

/// DES in CBC mode with PKCS #7 padding. The key and the initialisation vector `start` have 8 bytes each. Thread-safe.
class Des {
 public:
  Des(std::span<const uint8_t> key, std::span<const uint8_t> start);
  ~Des();
  Bytes Encrypt(std::span<const uint8_t> plain) const;
  /// Throws CipherError if the padding is invalid, for example because the key is wrong.
  Bytes Decrypt(std::span<const uint8_t> enciphered) const;

 private:
  struct State;
  std::unique_ptr<const State> _state;
};

/// Derives a key from a password with PBKDF2 and HMAC-SHA1.
Bytes DeriveKey(std::span<const uint8_t> password, std::span<const uint8_t> salt, int rounds, int length);

}  // namespace engine
