#pragma once
#include <span>
#include <string>

#include "engine/core/Values.h"

namespace engine {

/// Ed25519. A private key is PEM text, a public one 64 hexadecimal digits. Free on every thread.
struct Signatures {
  /// False also for a key that is none.
  static bool Fits(const std::string& publicKey, std::span<const uint8_t> bytes, std::span<const uint8_t> signature);
  // These throw on a key that is none, and never tell it.
  static Bytes Sign(const std::string& privateKey, std::span<const uint8_t> bytes);
  static std::string PublicKeyOf(const std::string& privateKey);
  static std::string MakePrivateKey();
};

}  // namespace engine
