#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/core/Values.h"

namespace engine {

/// Free on every thread.
struct Digests {
  static Bytes Md5(std::span<const uint8_t> bytes);
  static Bytes Sha256(std::span<const uint8_t> bytes);
  /// Of data in pieces: give the last result with the next piece.
  static uint32_t Crc32(std::span<const uint8_t> bytes, uint32_t before = 0);
  /// Two lower-case digits a byte.
  static std::string Hex(std::span<const uint8_t> bytes);
};

/// An MD5 over data that comes in pieces.
class Md5Stream {
 public:
  Md5Stream();
  ~Md5Stream();
  void Add(std::span<const uint8_t> bytes);
  /// Of all that was added; then it begins anew.
  Bytes Finish();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace engine
