#pragma once
#include <string>

namespace engine {

/// Signatures of a store on its receipts: RSA with SHA-1 in Base64, which is what stores for phones agree on.
struct Receipts {
  /// The key is Base64 too, as the store's console shows it. False also for a key that is none.
  static bool Fits(const std::string& publicKey, const std::string& receipt, const std::string& signature);
  /// With the key of this build's stand-in; empty where there is none.
  static std::string Sign(const std::string& receipt);
};

}  // namespace engine
