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

/// Thrown if the data is invalid or ends too early.
class BinaryError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Reads the format of BinaryWriter: little-endian numbers, a bool as one byte, and a text after its length. The length
/// is a varint, with 7 bits per byte. The data must outlive the reader.
class BinaryReader {
 public:
  explicit BinaryReader(std::span<const uint8_t> bytes);
  BinaryReader(BinaryReader&&) = default;  // move-only: a copy would read the same data again

  /// Reads an integer, float, bool or enum of the size of T.
  template <class T>
  T Read() {
    static_assert(std::is_arithmetic_v<T> || std::is_enum_v<T>, "only plain numbers are stored as they are");
    if constexpr (std::is_same_v<T, bool>)
      return Read<uint8_t>() != 0;
    else
      return Number<T>(ReadView(sizeof(T)));
  }
  std::string ReadText();
  Bytes ReadBytes(size_t count);
  std::span<const uint8_t> ReadView(size_t count);  // returns a view of the next bytes, without copying them

  size_t Position() const;
  size_t BytesLeft() const;
  void Seek(size_t position);

 private:
  template <class T>
  static T Number(std::span<const uint8_t> from) {
    T value;
    std::memcpy(&value, from.data(), sizeof(T));
    return value;
  }

  std::span<const uint8_t> _bytes;
  size_t _position = 0;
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
  Bytes Take();  // returns the data and leaves the writer empty

 private:
  Bytes _bytes;
};

}  // namespace engine
