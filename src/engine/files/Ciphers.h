#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/core/Values.h"

namespace engine {

/// A key of the wrong length, or bytes that this key did not encipher.
class CipherError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A block cipher with PKCS #7 padding. Keeps its expanded key, so hold on to it for many short calls; one object may
/// serve several threads at once.
class BlockCipher {
 public:
  ~BlockCipher();
  BlockCipher(BlockCipher&& other);
  Bytes Encrypt(std::span<const uint8_t> plain) const;
  Bytes Encrypt(std::string_view plain) const;
  void Encrypt(std::string_view plain, Bytes& to) const;  // takes memory only when these have too little room
  Bytes Decrypt(std::span<const uint8_t> enciphered) const;

 protected:
  BlockCipher(const char* name, std::span<const uint8_t> key, std::span<const uint8_t> start);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

/// AES with a key of 32 bytes.
class Aes : public BlockCipher {
 public:
  explicit Aes(std::span<const uint8_t> key);                         // each block by itself (ECB)
  Aes(std::span<const uint8_t> key, std::span<const uint8_t> start);  // chained (CBC) from 16 bytes
};

/// DES, chained (CBC), with 8 bytes each for key and start; else like the others.
class Des {
 public:
  Des(std::span<const uint8_t> key, std::span<const uint8_t> start);
  ~Des();
  Bytes Encrypt(std::span<const uint8_t> plain) const;
  Bytes Decrypt(std::span<const uint8_t> enciphered) const;

 private:
  struct State;
  std::unique_ptr<const State> _state;
};

/// PBKDF2 with HMAC-SHA1.
Bytes DeriveKey(std::span<const uint8_t> password, std::span<const uint8_t> salt, int rounds, int length);

}  // namespace engine
