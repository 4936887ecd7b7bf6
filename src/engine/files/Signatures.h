#pragma once
#include <span>
#include <string>

#include "engine/core/Values.h"

namespace engine {

/// Ed25519 signatures. A private key is PEM text; a public key is 64 hexadecimal digits. Thread-safe.
struct Signatures {
  /// Returns true if the signature is valid. Returns false if the public key is invalid.
  static bool IsValid(const std::string& publicKey, std::span<const uint8_t> bytes, std::span<const uint8_t> signature);
  // Sign() and PublicKeyOf() throw if the private key is invalid. The error message never contains the key.
  static Bytes Sign(const std::string& privateKey, std::span<const uint8_t> bytes);
  static std::string PublicKeyOf(const std::string& privateKey);
  static std::string MakePrivateKey();
};

}  // namespace engine
