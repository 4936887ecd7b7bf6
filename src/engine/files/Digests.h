#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/core/Values.h"

namespace engine {

/// Checksums and hashes. Thread-safe.
struct Digests {
  static Bytes Md5(std::span<const uint8_t> bytes);
  static Bytes Sha256(std::span<const uint8_t> bytes);
  /// Returns the CRC-32 checksum. For data that arrives in parts, pass the result of the previous part as
  /// `previousCrc`.
  static uint32_t Crc32(std::span<const uint8_t> bytes, uint32_t previousCrc = 0);
  /// Returns the bytes as hexadecimal text, with two lower-case digits per byte.
  static std::string Hex(std::span<const uint8_t> bytes);
};

/// MD5 of data that arrives in parts.
class Md5Stream {
 public:
  Md5Stream();
  ~Md5Stream();
  void Add(std::span<const uint8_t> bytes);
  /// Returns the digest of all added data, and resets the stream.
  Bytes DigestAndReset();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace engine
