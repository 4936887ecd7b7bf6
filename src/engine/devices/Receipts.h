#pragma once
#include <string>

namespace engine {

/// Signatures of app stores on their receipts: RSA with SHA-1, in Base64.
struct Receipts {
  /// Returns true if the signature is valid. `publicKey` is the Base64 text from the store's console. If it's not a
  /// valid key, returns false.
  static bool IsValid(const std::string& publicKey, const std::string& receipt, const std::string& signature);
  /// Signs a receipt like a real store, with the private key that this build contains for the stub of the store.
  /// Returns an empty text if the build contains no such key.
  static std::string Sign(const std::string& receipt);
};

}  // namespace engine
