#include "tools/content/Cipher.h"

#include "engine/files/Ciphers.h"

namespace content {

Bytes Encipher(std::span<const uint8_t> plain, const std::string& key, const std::string& start) {
  return Des(Bytes(key.begin(), key.end()), Bytes(start.begin(), start.end())).Encrypt(plain);
}

}  // namespace content
