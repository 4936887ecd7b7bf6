#pragma once
#include <cstdint>
#include <cstring>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/core/Values.h"

namespace engine {

/// The bytes end too early, or are not what they should be.
class BinaryError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Reads what BinaryWriter wrote: little-endian numbers, a bool as a byte, texts with their length in groups of 7 bits.
/// The bytes must outlive the reader.
class BinaryReader {
 public:
  explicit BinaryReader(std::span<const uint8_t> bytes);
  BinaryReader(BinaryReader&&) = default;  // a copy would read the same once more

  /// An int, float, bool, enumeration …, as wide as T.
  template <class T>
  T Read() {
    static_assert(std::is_arithmetic_v<T> || std::is_enum_v<T>, "only plain numbers are stored as they are");
    if constexpr (std::is_same_v<T, bool>)
      return Read<uint8_t>() != 0;
    else
      return Number<T>(Take(sizeof(T)));
  }
  std::string ReadText();
  Bytes ReadBytes(size_t count);
  std::span<const uint8_t> Take(size_t count);  // the same without a copy

  size_t Position() const;
  size_t Left() const;
  void Seek(size_t position);

 private:
  template <class T>
  static T Number(std::span<const uint8_t> from) {
    T value;
    std::memcpy(&value, from.data(), sizeof(T));
    return value;
  }

  std::span<const uint8_t> _bytes;
  size_t _at = 0;
};

class BinaryWriter {
 public:
  BinaryWriter() = default;
  BinaryWriter(BinaryWriter&&) = default;
  template <class T>
  void Write(T value) {
    static_assert(std::is_arithmetic_v<T> || std::is_enum_v<T>, "only plain numbers are stored as they are");
    uint8_t bytes[sizeof(T)];
    std::memcpy(bytes, &value, sizeof(T));
    WriteBytes(bytes);
  }
  void WriteText(std::string_view text);
  void WriteBytes(std::span<const uint8_t> bytes);

  const Bytes& Data() const;
  Bytes Take();  // leaves the writer empty

 private:
  Bytes _bytes;
};

}  // namespace engine
